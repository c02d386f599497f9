/** Fields that hold decimal numbers. Some back ends send these as text, such as "12.00". */
const decimals = new Set([
  'price', 'prices', 'amount', 'discount_amount', 'tax_percent', 'total', 'sum', 'order_totals', 'orders_total',
  'rating', 'rating_club', 'rating_global', 'score', 'score_club', 'final_score', 'tournament_total_score', 'points',
  'latitude', 'longitude',
])
const toNumber = (value: unknown) => (typeof value === 'string' && /^-?\d*\.?\d+$/.test(value) ? Number(value) : value)

/** Fields that always hold a person, or a list of people or teams. Some back ends send null once an account was deleted. */
const people = new Set(['author', 'player', 'user'])
const peopleLists = new Set(['players', 'teams', 'trainers', 'admins', 'watchers', 'children'])
const toPerson = (value: unknown) => value ?? { id: 0, display_name: '—', name: '—', image: null, rating: 0, players: [], pivot: {} }

/** In `hero_images`, `player` is a page, not a person. `JSON.parse` converts inner fields first, so this restores its null. */
function restorePicture(heroImages: { player?: unknown } | null) {
  if (typeof heroImages?.player === 'object') heroImages.player = null
  return heroImages
}

/** Converts the fields of a response to the types that screens expect. A reviver for `JSON.parse`. */
export function parseReviver(field: string, value: unknown) {
  if (decimals.has(field)) return Array.isArray(value) ? value.map(toNumber) : toNumber(value)
  if (people.has(field)) return toPerson(value)
  if (peopleLists.has(field)) return Array.isArray(value) ? value.map(toPerson) : value ?? []
  return field === 'hero_images' ? restorePicture(value as { player?: unknown } | null) : value
}
