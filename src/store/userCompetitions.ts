import { defineStore } from 'pinia'

interface Competition {
  id: number
}

/** The user's competitions from the last loaded list. Pages show these until the current data has loaded. */
export const useUserCompetitionsStore = defineStore('userCompetitions', {
  state: () => ({ competitionsList: [] as Competition[] }),
  getters: {
    competitions: state => Object.fromEntries(state.competitionsList.map(item => [item.id, item])),
  },
  actions: {
    setCompetitions(list: Competition[]) {
      this.competitionsList = list
    },
  },
})
