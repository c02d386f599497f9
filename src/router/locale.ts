import { START_LOCATION, type RouteLocationNormalized } from 'vue-router'
import { isLocale, loadTexts, locale, type LocaleCode } from '@/app/i18n'
import { http } from '@/app/http'
import { useAuthStore } from '@/store/auth'
import { useUserPreferenceStore } from '@/store/userPreference'
import { router, baseName } from '.'
import { layoutOf } from './layouts'

const prefix = (code: LocaleCode) => (code === 'hr' ? '' : `/${code}`)

/** The language of an address, from its first segment. Croatian addresses have none. */
export function addressLocale(path: string): LocaleCode {
  const first = path.split(/[/?#]/)[1]
  return isLocale(first) ? first : 'hr'
}

/** Converts a Croatian path to the address in another language. Keeps query and fragment. */
export function localePath(path: string, code: LocaleCode = locale.value) {
  const [, pathname = '', rest = ''] = /^([^?#]*)(.*)$/s.exec(path)!
  return (prefix(code) + pathname.replace(/\/$/, '') || '/') + rest
}

/** The address of the same page in another language. */
export const inLocale = (address: string, code: LocaleCode) => localePath(address.slice(prefix(addressLocale(address)).length), code)

/** The address of the current page in another language; empty for unknown addresses. */
export const switchPath = (code: LocaleCode) => (baseName() ? inLocale(router.currentRoute.value.fullPath, code) : '')

/** Switches the interface language, and stores it on this device and in the user's account. */
function switchLocale(code: LocaleCode) {
  if (code === locale.value) return
  locale.value = code
  useUserPreferenceStore().setLanguage(code)
  const { user } = useAuthStore()
  if (!user || user.lang === code) return
  user.lang = code
  http.post('/v2/me/set-locale', { locale: code }).catch(() => undefined)
}

/** The number of times that the user has chosen a language. */
let choices = 0

/**
 * The key of the page's element. It changes with the page, and when the user chooses another language: the page then
 * loads its data again. It stays the same, and only the texts change, if the page has unsaved input or if the account's
 * language is applied.
 */
export const pageKey = ({ path, meta }: RouteLocationNormalized) => `${inLocale(path, 'hr')} ${meta.choices}`

/** Switches the interface language and the address. The page keeps its state. */
export async function setLocale(code: string) {
  if (!isLocale(code) || code === locale.value) return
  await loadTexts(code)
  const target = switchPath(code) || localePath(router.currentRoute.value.fullPath, code)
  switchLocale(code)
  if (target !== router.currentRoute.value.fullPath) await router.replace(target)
}

/** The language of the user's account; undefined for visitors, and for pages without the top bar. */
function accountLocale(page: RouteLocationNormalized) {
  const { user } = useAuthStore()
  return user && layoutOf(page) !== 'noTop' && isLocale(user.lang) ? user.lang : undefined
}

/**
 * Sets the interface language from the address whenever a page opens. Redirects to another language in two cases: the
 * first page of a visit opens in the account's language, and the back button keeps the current language. Unknown
 * addresses without a language change nothing.
 */
export function followAddress(hasUnsaved: () => boolean) {
  let fromHistory = false
  router.options.history.listen(() => void (fromHistory = true))
  router.beforeEach(async (to, from) => {
    if (to.name === 'unknown' && !isLocale(to.path.split('/')[1])) return
    const code = addressLocale(to.path)
    const preferred = from === START_LOCATION ? accountLocale(to) : fromHistory && locale.value
    if (preferred && code !== preferred) return { path: inLocale(to.path, preferred), query: to.query, hash: to.hash, replace: true }
    await loadTexts(code)
    if (code !== locale.value && !hasUnsaved()) choices++
    to.meta.choices = choices
    switchLocale(code)
  })
  router.afterEach(() => void (fromHistory = false))
}
