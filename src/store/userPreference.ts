/*
 * Holds how the courts are shown and which interface language was last used, each replaced by its
 * own action.
 */
import { defineStore } from 'pinia'
import type { LocaleCode } from '@/app/i18n'

export const useUserPreferenceStore = defineStore('userPreference', {
  state: () => ({
    preference: {
      courts: { showDetailedCourtsView: false, showButtonsInDetailedCourtsView: true },
    },
    /** The interface language last used on this device. */
    language: null as LocaleCode | null,
  }),
  actions: {
    setShowDetailedCourtsView(courts: { showDetailedCourtsView: boolean; showButtonsInDetailedCourtsView: boolean }) {
      // Replaces both flags together, so a caller that changes one must pass the other's current
      // value too.
      this.preference.courts = courts
    },
    setLanguage(code: LocaleCode) {
      this.language = code
    },
  },
})
