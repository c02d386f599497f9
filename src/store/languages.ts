import { defineStore } from 'pinia'
import { languageNames, localeCodes } from '@/app/i18n'

/** The interface languages for the language pickers. */
export const useLanguagesStore = defineStore('languages', {
  state: () => ({
    languages: localeCodes.map(local => ({ name: languageNames[local], local, image: `${local}.png` })),
  }),
})
