/** A text of the back end, in Croatian and English, or the same text for all languages. */
export type Text = string | { hr: string; en: string }

export const languageOf = (request: Request) => request.headers.get('x-language') ?? 'hr'

/** South Slavic languages get the Croatian text, all others the English one. */
export function translate(text: Text, language: string) {
  if (typeof text === 'string') return text
  return ['hr', 'sr', 'sl', 'mk'].includes(language) ? text.hr : text.en
}
