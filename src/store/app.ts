/*
 * Holds the published version numbers, starting from built-in values and replacing them with those
 * that the back end reports. After a successful request, further calls within half a day do
 * nothing.
 */
import { defineStore } from 'pinia'
import { http } from '@/app/http'
import { platform } from '@/app/phone'
import { settings } from '@/app/settings'
import { isRecent } from '@/rules/time'

const halfDay = 43_200_000

/** Converts "13.20" to 1320. */
export const versionNumber = (text: string) => parseInt(text.replace('.', ''), 10)

/** The application's published versions. */
export const useAppStore = defineStore('app', {
  state: () => ({
    appVersion: 1320,
    app: { ios: 1320, android: 1320 },
    updated: null as number | null,
  }),

  getters: {
    /** The store page on which users update the phone application; empty on the web. */
    getLink: () => ({ ios: settings.iosStoreUrl, android: settings.androidStoreUrl, web: '' })[platform()],
  },

  actions: {
    async initVersion() {
      if (isRecent(this.updated, halfDay)) return
      const response = await http.get<Record<'appVersion' | 'ios' | 'android', string | undefined>>('/api/status').catch(() => undefined)
      // `updated` stays as it was after a failure, so the next call tries again.
      if (!response) return
      // A missing or unreadable version becomes NaN, which is falsy, so the number known so far is
      // kept.
      const version = (text: string | undefined, current: number) => versionNumber(text ?? '') || current
      const { appVersion, ios, android } = response.data
      this.appVersion = version(appVersion, this.appVersion)
      // Each platform falls back on its own, so one missing value doesn't discard the other.
      this.app = { ios: version(ios, this.app.ios), android: version(android, this.app.android) }
      this.updated = Date.now()
    },
  },
})
