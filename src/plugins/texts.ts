/*
 * Sets the language from the address before the app has any texts, and waits only for that
 * language's texts. The others load in the background after the first page, and a failure there is
 * ignored.
 */
import { watch } from 'vue'
import type { Step } from '.'
import { loadTexts, locale, localeCodes, t } from '@/app/i18n'
import { firstPageLoaded } from '@/router/firstPage'
import { setDateLanguage, showDate, showDeviceDate, showDistance } from '@/app/dates'
import { addressLocale, localePath } from '@/router/locale'
import { currency } from '@/app/money'

declare module 'vue' {
  interface ComponentCustomProperties {
    $t: typeof t
    $localePath: typeof localePath
    $currency: typeof currency
    $date: typeof showDate
    $deviceDate: typeof showDeviceDate
    $distance: typeof showDistance
  }
}

/** Loads the texts, and gives all templates the functions for texts, addresses, money and dates. */
export const texts: Step = async app => {
  locale.value = addressLocale(location.pathname)
  await loadTexts(locale.value)
  firstPageLoaded().then(() => Promise.all(localeCodes.map(loadTexts))).catch(() => undefined)
  // Runs at once for the language set above. Later changes are handled synchronously, so code
  // right after a change of locale already gets dates in the new language.
  watch(locale, code => {
    document.documentElement.lang = code
    setDateLanguage(code)
  }, { immediate: true, flush: 'sync' })
  Object.assign(app.config.globalProperties, {
    $t: t,
    $localePath: localePath,
    $currency: currency,
    $date: showDate,
    $deviceDate: showDeviceDate,
    $distance: showDistance,
  })
}
