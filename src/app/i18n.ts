import { shallowRef } from 'vue'
import { keys, load } from 'virtual:catalogs'
import { validationMessages } from '@/lang/validation'

/** The interface languages with their own names. Croatian is the default: its addresses have no language prefix. */
export const languageNames = {
  en: 'English',
  hr: 'Hrvatski',
  sl: 'Slovenski',
  sr: 'Srpski',
  mk: 'македонски',
  de: 'Deutsch',
  es: 'Español',
  fr: 'Français',
  it: 'Italiano',
}
export type LocaleCode = keyof typeof languageNames
export const localeCodes = Object.keys(languageNames) as LocaleCode[]
export type Params = Record<string, string | number | null | undefined>

export const isLocale = (code: unknown): code is LocaleCode => localeCodes.includes(code as LocaleCode)

/** The interface language. Only the router sets it, from the address. */
export const locale = shallowRef<LocaleCode>('hr')

const texts = new Map<LocaleCode, string>()
const catalogs = new Map<LocaleCode, Map<string, string>>()

/** Loads a language's texts, unless they have loaded. The start-up loads all languages in the background. */
export async function loadTexts(code: LocaleCode) {
  if (!texts.has(code)) texts.set(code, (await load[code]!()).default)
}

function catalogOf(code: LocaleCode) {
  let catalog = catalogs.get(code)
  if (!catalog && texts.has(code)) {
    // 0: the text is the same as its key.
    const values = JSON.parse(texts.get(code)!) as (string | 0)[]
    catalog = new Map(keys.map((key, i) => [key, values[i] === 0 ? key : values[i]!]))
    for (const [rule, message] of Object.entries(validationMessages[code])) catalog.set(`validation.${rule}`, message)
    catalogs.set(code, catalog)
  }
  return catalog
}

/** Translates a message key. Returns the key itself if it has no text. Placeholders without a value become empty. */
export function t(key: string, params?: Params | null, code: LocaleCode = locale.value): string {
  const text = (catalogOf(code) ?? catalogOf(locale.value))?.get(key)
  if (text === undefined) return key
  return params ? text.replace(/\{(\w+)\}/g, (_, name: string) => String(params[name] ?? '')) : text
}

/**
 * Formats a number in the interface language. Text stays as it is.
 * Few browsers support Macedonian numbers. Serbian ones look the same.
 */
export const showNumber = (value: number | string) => (typeof value === 'number' ? value.toLocaleString([locale.value, 'sr']) : value)

export const hasText = (key: string) => Boolean(catalogOf(locale.value)?.has(key))

/** The first of the browser's preferred languages that the interface has. "de-AT" selects German. */
export const browserLocale = (preferred = navigator.languages) =>
  preferred.map(language => language.split('-')[0]!.toLowerCase()).find(isLocale)
