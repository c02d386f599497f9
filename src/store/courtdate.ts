import { defineStore } from 'pinia'

/** Hands a day ("YYYY-MM-DD") from a single court's page to the club's court grid, which takes it once. */
export const useCourtdateStore = defineStore('courtdate', {
  state: () => ({ date: '' }),
  actions: {
    isDate(date: string) {
      this.date = date
    },
  },
})
