import { loadTexts, localeCodes } from './i18n'

// Tests ask for texts at once, in any language.
await Promise.all(localeCodes.map(loadTexts))
