export type AdCategory = 'all' | 'racket' | 'bags' | 'other'

/** The categories of ads, with message keys as labels. "all" in an ad means "no category", in a filter "any category". */
export const adCategories: { value: AdCategory; label: string }[] = [
  { value: 'all', label: 'Sve kategorije' },
  { value: 'racket', label: 'Reket' },
  { value: 'bags', label: 'Torba' },
  { value: 'other', label: 'Ostalo' },
]

/** The message key of the category on an ad's card; "": no category. */
export const categoryName = (category: AdCategory) => (category !== 'all' && adCategories.find(({ value }) => value === category)?.label) || ''
