export type AdCategory = 'all' | 'racket' | 'bags' | 'other'

/** What ads are sorted by, with the message keys of the names; "all" is an ad without a category, and a filter that leaves out none. */
export const adCategories: { value: AdCategory; label: string }[] = [
  { value: 'all', label: 'Sve kategorije' },
  { value: 'racket', label: 'Reket' },
  { value: 'bags', label: 'Torba' },
  { value: 'other', label: 'Ostalo' },
]

const names: Partial<Record<AdCategory, string>> = { racket: 'Reket', bags: 'Torba', other: 'Ostalo' }

/** As the cards name it, alike in every language; an ad without a category has no name there. */
export const categoryName = (category: AdCategory) => names[category] ?? ''
