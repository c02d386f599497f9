const euros = new Intl.NumberFormat('de-DE', { style: 'currency', currency: 'EUR', useGrouping: 'always' as never })

/** Formats an amount in euros, in German number format for all languages: 1234.5 is "1.234,50 €". */
export const currency = (amount: number | string | null | undefined) => euros.format(Number(amount ?? 0))

/** Formats an amount for an input field: "12", "12,50". */
export const typedAmount = (amount: number | string | null | undefined) =>
  (typeof amount === 'number' ? amount.toFixed(2).replace('.', ',').replace(',00', '') : '')

/** Formats a number for an input field, with all its decimals: "45,8131". */
export const typedNumber = (number: number | string | null | undefined) => String(number ?? '').replace('.', ',')

/** Reads a typed number, with decimals after a comma or a dot. null for other text, and for numbers that are too large. */
export function parseNumber(text: string) {
  const typed = text.trim()
  return /^-?(\d{1,7}([.,]\d*)?|[.,]\d+)$/.test(typed) ? Number(typed.replace(',', '.')) : null
}

/** Reads a typed amount in euros, also "1.234,50 €". null for more than two decimals: "1.234" can mean thousands. */
export function parseAmount(text: string) {
  const typed = text.replace(/€\s*$/, '').trim()
  const hasThousands = /^-?\d{1,3}(\.\d{3})+,\d*$/.test(typed)
  const amount = hasThousands ? typed.replaceAll('.', '') : typed
  return /[.,]\d{3}/.test(amount) ? null : parseNumber(amount)
}
