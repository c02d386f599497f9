const euros = new Intl.NumberFormat('de-DE', { style: 'currency', currency: 'EUR', useGrouping: 'always' as never })

/** Formats an amount in euros, in German number format for all languages: 1234.5 is "1.234,50 €". */
export const currency = (amount: number | string | null | undefined) => euros.format(Number(amount ?? 0))

/** Formats an amount for an input field: "12", "12,50". */
export const typedAmount = (amount: number | null | undefined) =>
  (typeof amount === 'number' ? amount.toFixed(2).replace('.', ',').replace(',00', '') : '')

/** Reads a typed amount, with cents after a comma or a dot. null if it is ambiguous, such as "1.234", or too large. */
export function parseAmount(text: string) {
  const typed = text.trim().replace(/\s?€$/, '')
  return /^-?(\d{1,7}([.,]\d{0,2})?|[.,]\d{1,2})$/.test(typed) ? Number(typed.replace(',', '.')) : null
}
