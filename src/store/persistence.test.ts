/*
 * Checks what a device remembers between two starts of the application, and when data go to or
 * come from the back end. The storage tests change stores, wait a tick, and then read the one
 * storage entry or call `start` again and look at the new stores. The later tests fake the HTTP
 * calls and count them, with a fake clock where age matters.
 */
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

/**
 * Acts as a restart: stores used after it belong to a new pinia and begin with their defaults plus
 * what is restored from storage. Module variables of the stores are not reset by it.
 */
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
  it('club, user, preferences and versions are restored after a restart, other data isn’t', async () => {
    useClubStore().setId(3)
    useUserPreferenceStore().setShowDetailedCourtsView({ showDetailedCourtsView: true, showButtonsInDetailedCourtsView: false })
    useAppStore().appVersion = 1321
    useCourtdateStore().isDate('2024-05-01')
    useNotificationsStore().add_notification()
    // The changes get a tick to reach the storage before the next start reads it.
    await nextTick()
    start()
    expect(useClubStore().id).toBe(3)
    expect(useUserPreferenceStore().preference.courts).toEqual({ showDetailedCourtsView: true, showButtonsInDetailedCourtsView: false })
    expect(useAppStore().appVersion).toBe(1321)
    expect([useCourtdateStore().date, useNotificationsStore().number]).toEqual(['', 0])
  })

  it('fields missing in older data keep their defaults, and broken data is ignored', () => {
    localStorage.setItem('velmora', JSON.stringify({ userPreference: { preference: { courts: { showDetailedCourtsView: true } } }, club: { gone: 1 } }))
    start()
    // The second flag was not in the stored data, so its default, true, has to survive the merge:
    // nested objects are completed, not replaced.
    expect(useUserPreferenceStore().preference.courts).toEqual({ showDetailedCourtsView: true, showButtonsInDetailedCourtsView: true })
    expect(useClubStore().$state).not.toHaveProperty('gone')
    localStorage.setItem('velmora', '{"club":')
    start()
    expect(useClubStore().id).toBe(0)
  })

  it('the club is stored again after a sign-out has cleared the storage', async () => {
    useClubStore().setId(3)
    useAuthStore().$patch({ user: { id: 7 } as SignedInUser, loggedIn: true })
    await nextTick()
    // The tick before this lets earlier writes finish. The test doesn't set the club again, so the
    // check below passes only if it is written along with the signed-out user.
    localStorage.clear()
    useAuthStore().signOut()
    await nextTick()
    expect(saved()).toMatchObject({ club: { id: 3 }, auth: { user: false, loggedIn: false } })
  })
})

describe('published versions', () => {
  const respond = (data: object) => vi.spyOn(http, 'get').mockResolvedValue({ data })

  it('are requested at most twice a day, and a missing one keeps its value', async () => {
    vi.useFakeTimers()
    const app = useAppStore()
    const get = respond({ appVersion: '13.20', ios: '13.21', android: '13.20' })
    await app.initVersion()
    expect(app).toMatchObject({ appVersion: 1320, app: { ios: 1321, android: 1320 } })
    // Twelve hours. At exactly this age the versions still count as recent; the single millisecond
    // added below makes them outdated.
    vi.advanceTimersByTime(43_200_000)
    await app.initVersion()
    expect(get).toHaveBeenCalledTimes(1)
    vi.advanceTimersByTime(1)
    respond({ android: '13.22' })
    await app.initVersion()
    expect(app).toMatchObject({ appVersion: 1320, app: { ios: 1321, android: 1322 } })
    // The device's clock was a day ahead and is corrected.
    vi.setSystemTime(Date.now() - 86_400_000)
    const again = respond({})
    await app.initVersion()
    // Spying again on the same method returns the same spy, so the count includes the two earlier
    // requests.
    expect(again).toHaveBeenCalledTimes(3)
    vi.useRealTimers()
  })

  it('are requested again at the next start after a failure', async () => {
    vi.spyOn(http, 'get').mockRejectedValue(new Error('offline'))
    await useAppStore().initVersion()
    // With no time recorded, the next call finds nothing recent and sends a request.
    expect(useAppStore().updated).toBeNull()
  })
})

it('a chosen language is stored on the device, and in the user’s account if it has another one', async () => {
  vi.spyOn(router, 'replace').mockResolvedValue()
  const post = vi.spyOn(http, 'post').mockResolvedValue({})
  // Returns the languages posted since the test began, not just those of this call.
  const codes = async (...list: string[]) => {
    for (const code of list) await setLocale(code)
    return post.mock.calls.map(([, body]) => (body as { locale: string }).locale)
  }
  expect(await codes('de')).toEqual([])
  expect(useUserPreferenceStore().language).toBe('de')
  useAuthStore().$patch({ user: { id: 7, lang: 'fr' } as SignedInUser, loggedIn: true })
  // The account already has 'fr', so that choice posts nothing; 'en' is posted once, although it
  // is chosen twice.
  expect(await codes('fr', 'en', 'en')).toEqual(['en'])
  // The locale lives outside pinia, so a new start wouldn't reset it.
  locale.value = 'hr'
})
