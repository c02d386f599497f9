import { onScopeDispose, watchEffect } from 'vue'
import { t } from '@/app/i18n'

const service = 'Velmora'
const slogan = () => `${service} — ${t('upravljanjeTeniskimKlubomRezervacijeTerenaIzradaNa')}`

/** Sets the window's title while the component exists. `title` returns a message key. */
export function useTitle(title: () => string | undefined) {
  watchEffect(() => (document.title = `${t(title() ?? '') || slogan()} | ${service}`))
  onScopeDispose(() => (document.title = `${slogan()} | ${service}`))
}
