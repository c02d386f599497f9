import { loadTexts, localeCodes } from './i18n'

// Tests use texts in all languages, without loading them first.
await Promise.all(localeCodes.map(loadTexts))
