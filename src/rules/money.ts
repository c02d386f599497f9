const euros = new Intl.NumberFormat('de-DE', { style: 'currency', currency: 'EUR', useGrouping: 'always' as never })

/** An amount in euros in German number format, whatever the language: 1234.5 is "1.234,50 €". */
export const currency = (amount: number | string | null | undefined) => euros.format(Number(amount ?? 0))
