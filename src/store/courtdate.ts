import { defineStore } from 'pinia'

/** Passes a day ("YYYY-MM-DD") from the page of a single court to the club's court grid, which opens it once. */
export const useCourtdateStore = defineStore('courtdate', {
  state: () => ({ date: '' }),
  actions: {
    /** Sets the day. */
    isDate(date: string) {
      this.date = date
    },
  },
})
