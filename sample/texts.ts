/** Texts of the back end itself come in two languages. */
export type Text = string | { hr: string; en: string }

export const languageOf = (request: Request) => request.headers.get('x-language') ?? 'hr'

export const translate = (text: Text, language: string) =>
  typeof text === 'string' ? text : ['hr', 'sr', 'sl', 'mk'].includes(language) ? text.hr : text.en
