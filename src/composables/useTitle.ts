import { onScopeDispose, watchEffect } from 'vue'

const service = 'Velmora'
const slogan = `${service} — upravljanje teniskim klubom, rezervacije terena, izrada natjecanja, praćenje rezultata...`

/** The window's title while the page is shown. */
export function useTitle(title: () => string | undefined) {
  watchEffect(() => (document.title = `${title() || slogan} | ${service}`))
  onScopeDispose(() => (document.title = `${slogan} | ${service}`))
}
