export type AdCategory = 'all' | 'racket' | 'bags' | 'other'

/** What ads are sorted by, with the message keys of the names; "all" is an ad without a category, and a filter that leaves out none. */
export const adCategories: { value: AdCategory; label: string }[] = [
  { value: 'all', label: 'Sve kategorije' },
  { value: 'racket', label: 'Reket' },
  { value: 'bags', label: 'Torba' },
  { value: 'other', label: 'Ostalo' },
]

/** The name on an ad's card; an ad without a category has none there. */
export const categoryName = (category: AdCategory) => (category !== 'all' && adCategories.find(({ value }) => value === category)?.label) || ''
