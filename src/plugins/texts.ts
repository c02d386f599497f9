import { watch } from 'vue'
import { setRules } from './validation'
import type { Step } from '.'
import { locale, t } from '@/app/i18n'
import { setDateLanguage, showDate } from '@/app/dates'
import { addressLocale, localePath } from '@/router/locale'
import { currency } from '@/rules/money'

declare module 'vue' {
  interface ComponentCustomProperties {
    $t: typeof t
    $localePath: typeof localePath
    $currency: typeof currency
    $date: typeof showDate
  }
}

/** What every template may use to say something: texts, addresses, money and dates in the page's language. */
export const texts: Step = app => {
  locale.value = addressLocale(location.pathname)
  watch(locale, code => {
    document.documentElement.lang = code
    setDateLanguage(code)
  }, { immediate: true, flush: 'sync' })
  setRules()
  Object.assign(app.config.globalProperties, { $t: t, $localePath: localePath, $currency: currency, $date: showDate })
}
