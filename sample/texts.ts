/** A text of the back end, in Croatian and English, or the same text for all languages. */
export type Text = string | { hr: string; en: string }

export const languageOf = (request: Request) => request.headers.get('x-language') ?? 'hr'

export const translate = (text: Text, language: string) =>
  typeof text === 'string' ? text : ['hr', 'sr', 'sl', 'mk'].includes(language) ? text.hr : text.en
