import { defineStore } from 'pinia'
import type { LocaleCode } from '@/app/i18n'

interface Language {
  name: string
  local: LocaleCode
  image: string
}

/** The interface languages as the pickers offer them, each by its own name. */
export const useLanguagesStore = defineStore('languages', {
  state: () => ({
    languages: [
      { name: 'English', local: 'en', image: 'en.png' },
      { name: 'Hrvatski', local: 'hr', image: 'hr.png' },
      { name: 'Slovenski', local: 'sl', image: 'sl.png' },
      { name: 'Srpski', local: 'sr', image: 'sr.png' },
      { name: 'македонски', local: 'mk', image: 'mk.png' },
      { name: 'Deutsch', local: 'de', image: 'de.png' },
      { name: 'Español', local: 'es', image: 'es.png' },
      { name: 'Français', local: 'fr', image: 'fr.png' },
      { name: 'Italiano', local: 'it', image: 'it.png' },
    ] as Language[],
  }),
})
