import { START_LOCATION, type RouteLocationNormalized } from 'vue-router'
import { isLocale, loadTexts, locale, type LocaleCode } from '@/app/i18n'
import { http } from '@/app/http'
import { useAuthStore } from '@/store/auth'
import { useUserPreferenceStore } from '@/store/userPreference'
import { router, baseName } from '.'
import { layoutOf } from './layouts'

const prefix = (code: LocaleCode) => (code === 'hr' ? '' : `/${code}`)

/** The locale that an address names by its first segment; Croatian addresses name none. */
export function addressLocale(path: string): LocaleCode {
  const first = path.split(/[/?#]/)[1]
  return isLocale(first) ? first : 'hr'
}

/** The address of a Croatian path, query and fragment included, in a locale. */
export function localePath(path: string, code: LocaleCode = locale.value) {
  const [, pathname = '', rest = ''] = /^([^?#]*)(.*)$/s.exec(path)!
  return (prefix(code) + pathname.replace(/\/$/, '') || '/') + rest
}

/** The same page's address in another locale. */
export const inLocale = (address: string, code: LocaleCode) => localePath(address.slice(prefix(addressLocale(address)).length), code)

/** The address of the current page in another locale; empty where no page is shown. */
export const switchPath = (code: LocaleCode) => (baseName() ? inLocale(router.currentRoute.value.fullPath, code) : '')

/** Switches the interface and keeps the switch: on this device, and with the signed-in user's account. */
function switchLocale(code: LocaleCode) {
  if (code === locale.value) return
  locale.value = code
  useUserPreferenceStore().setLanguage(code)
  const { user } = useAuthStore()
  if (!user || user.lang === code) return
  user.lang = code
  http.post('/v2/me/set-locale', { locale: code }).catch(() => undefined)
}

/** How often the user has chosen a language. */
let choices = 0

/**
 * What tells pages apart on the screen. A language that the user chooses opens the page anew. Where something
 * is typed it only changes the texts, as the account's does, which may come late.
 */
export const pageKey = ({ path, meta }: RouteLocationNormalized) => `${inLocale(path, 'hr')} ${meta.choices}`

/** Switches the interface language and moves to the page's address in it. The page stays as it is. */
export async function setLocale(code: string) {
  if (!isLocale(code) || code === locale.value) return
  await loadTexts(code)
  const target = switchPath(code) || localePath(router.currentRoute.value.fullPath, code)
  switchLocale(code)
  if (target !== router.currentRoute.value.fullPath) await router.replace(target)
}

/** The language of the signed-in user, for pages that follow it. */
function accountLocale(page: RouteLocationNormalized) {
  const { user } = useAuthStore()
  return user && layoutOf(page) !== 'noTop' && isLocale(user.lang) ? user.lang : undefined
}

/**
 * The address decides the language with every navigation; one that names no page and no locale changes
 * nothing. The first page opens in the account's language at once, and a page that the way back leads to
 * in the one chosen since.
 */
export function followAddress(keepsPage: () => boolean) {
  let fromHistory = false
  router.options.history.listen(() => void (fromHistory = true))
  router.beforeEach(async (to, from) => {
    if (to.name === 'unknown' && !isLocale(to.path.split('/')[1])) return
    const code = addressLocale(to.path)
    const spoken = from === START_LOCATION ? accountLocale(to) : fromHistory && locale.value
    if (spoken && code !== spoken) return { path: inLocale(to.path, spoken), query: to.query, hash: to.hash, replace: true }
    await loadTexts(code)
    if (code !== locale.value && !keepsPage()) choices++
    to.meta.choices = choices
    switchLocale(code)
  })
  router.afterEach(() => void (fromHistory = false))
}
