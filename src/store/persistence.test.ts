import { createPinia, setActivePinia } from 'pinia'
import { nextTick } from 'vue'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { http } from '@/app/http'
import { locale } from '@/app/i18n'
import type { SignedInUser } from '@/models/User'
import { persistence } from '@/plugins/persistence'
import { router } from '@/router'
import { setLocale } from '@/router/locale'
import { useAppStore } from './app'
import { useAuthStore } from './auth'
import { useClubStore } from './club'
import { useCourtdateStore } from './courtdate'
import { useNotificationsStore } from './notifications'
import { useUserPreferenceStore } from './userPreference'

const start = () => {
  setActivePinia(createPinia())
  persistence({} as never)
}
const saved = () => JSON.parse(localStorage.getItem('velmora')!)

beforeEach(() => {
  localStorage.clear()
  start()
})

describe('on this device', () => {
  it('club, user, preferences and versions outlive a restart, the rest does not', async () => {
    useClubStore().setId(3)
    useUserPreferenceStore().setShowDetailedCourtsView({ showDetailedCourtsView: true, showButtonsInDetailedCourtsView: false })
    useAppStore().appVersion = 1321
    useCourtdateStore().isDate('2024-05-01')
    useNotificationsStore().add_notification()
    await nextTick()
    start()
    expect(useClubStore().id).toBe(3)
    expect(useUserPreferenceStore().preference.courts).toEqual({ showDetailedCourtsView: true, showButtonsInDetailedCourtsView: false })
    expect(useAppStore().appVersion).toBe(1321)
    expect([useCourtdateStore().date, useNotificationsStore().number]).toEqual(['', 0])
  })

  it('an older record keeps the defaults that it lacks, a broken one all', () => {
    localStorage.setItem('velmora', JSON.stringify({ userPreference: { preference: { courts: { showDetailedCourtsView: true } } }, club: { gone: 1 } }))
    start()
    expect(useUserPreferenceStore().preference.courts).toEqual({ showDetailedCourtsView: true, showButtonsInDetailedCourtsView: true })
    expect(useClubStore().$state).not.toHaveProperty('gone')
    localStorage.setItem('velmora', '{"club":')
    start()
    expect(useClubStore().id).toBe(0)
  })

  it('the club survives a sign-out that empties the storage', async () => {
    useClubStore().setId(3)
    useAuthStore().$patch({ user: { id: 7 } as SignedInUser, loggedIn: true })
    await nextTick()
    localStorage.clear()
    useAuthStore().signOut()
    await nextTick()
    expect(saved()).toMatchObject({ club: { id: 3 }, auth: { user: false, loggedIn: false } })
  })
})

describe('published versions', () => {
  const answer = (data: object) => vi.spyOn(http, 'get').mockResolvedValue({ data })

  it('are asked for twice a day at most; a missing one stays as it was', async () => {
    vi.useFakeTimers()
    const app = useAppStore()
    const get = answer({ appVersion: '13.20', ios: '13.21', android: '13.20' })
    await app.initVersion()
    expect(app).toMatchObject({ appVersion: 1320, app: { ios: 1321, android: 1320 } })
    vi.advanceTimersByTime(43_200_000)
    await app.initVersion()
    expect(get).toHaveBeenCalledTimes(1)
    vi.advanceTimersByTime(1)
    answer({ android: '13.22' })
    await app.initVersion()
    expect(app).toMatchObject({ appVersion: 1320, app: { ios: 1321, android: 1322 } })
    // The clock was a day fast, and is put right.
    vi.setSystemTime(Date.now() - 86_400_000)
    const again = answer({})
    await app.initVersion()
    expect(again).toHaveBeenCalledTimes(3)
    vi.useRealTimers()
  })

  it('stay unasked after a failure, so the next start tries again', async () => {
    vi.spyOn(http, 'get').mockRejectedValue(new Error('offline'))
    await useAppStore().initVersion()
    expect(useAppStore().updated).toBeNull()
  })
})

it('a switch of the language is kept here, and with an account that has another', async () => {
  vi.spyOn(router, 'replace').mockResolvedValue()
  const post = vi.spyOn(http, 'post').mockResolvedValue({})
  const codes = async (...list: string[]) => {
    for (const code of list) await setLocale(code)
    return post.mock.calls.map(([, body]) => (body as { locale: string }).locale)
  }
  expect(await codes('de')).toEqual([])
  expect(useUserPreferenceStore().language).toBe('de')
  useAuthStore().$patch({ user: { id: 7, lang: 'fr' } as SignedInUser, loggedIn: true })
  expect(await codes('fr', 'en', 'en')).toEqual(['en'])
  locale.value = 'hr'
})
