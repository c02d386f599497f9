import { loadTexts, localeCodes } from './i18n'

// Node.js 25 and newer have a `localStorage` of their own, which hides that of the test's browser.
const { jsdom } = globalThis as { jsdom?: { window: Window } }
if (jsdom) {
  Object.defineProperty(globalThis, 'localStorage', { value: jsdom.window.localStorage, configurable: true })
  // jsdom has no layout, so nothing comes into view.
  globalThis.IntersectionObserver = class { observe() {} unobserve() {} disconnect() {} } as unknown as typeof IntersectionObserver
  const { config } = await import('@vue/test-utils')
  // Components show the message keys.
  config.global.mocks.$t = (key: string) => key
}

// Tests use texts in all languages, without loading them first.
await Promise.all(localeCodes.map(loadTexts))
