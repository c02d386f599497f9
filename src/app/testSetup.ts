import { loadTexts, localeCodes } from './i18n'

// Node.js 25 and newer have a `localStorage` of their own, which hides that of the test's browser.
const { jsdom } = globalThis as { jsdom?: { window: Window } }
if (jsdom) Object.defineProperty(globalThis, 'localStorage', { value: jsdom.window.localStorage, configurable: true })

// Tests use texts in all languages, without loading them first.
await Promise.all(localeCodes.map(loadTexts))
