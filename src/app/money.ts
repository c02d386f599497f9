const euros = new Intl.NumberFormat('de-DE', { style: 'currency', currency: 'EUR', useGrouping: 'always' as never })

/** An amount in euros in German number format, whatever the language: 1234.5 is "1.234,50 €". */
export const currency = (amount: number | string | null | undefined) => euros.format(Number(amount ?? 0))

/** An amount as it stands in a field: "12", "12,50". */
export const typedAmount = (amount: number | null | undefined) =>
  (typeof amount === 'number' ? amount.toFixed(2).replace('.', ',').replace(',00', '') : '')

/** An amount as people type it: cents after a comma or a dot, nothing else. null for anything that could mean two amounts, and for what no club takes. */
export function parseAmount(text: string) {
  const typed = text.trim().replace(/\s?€$/, '')
  return /^-?(\d{1,7}([.,]\d{0,2})?|[.,]\d{1,2})$/.test(typed) ? Number(typed.replace(',', '.')) : null
}
