/** Fields that hold decimal numbers. Some back ends send these as text, such as "12.00". */
const decimals = new Set([
  'price', 'prices', 'amount', 'discount_amount', 'tax_percent', 'total', 'sum', 'order_totals', 'orders_total',
  'rating', 'rating_club', 'rating_global', 'score', 'score_club', 'final_score', 'tournament_total_score', 'points',
  'latitude', 'longitude',
])
const toNumber = (value: unknown) => (typeof value === 'string' && /^-?\d*\.?\d+$/.test(value) ? Number(value) : value)

/** Fields that always hold a person or a team. Some back ends send null once the account was deleted. */
const people = new Set(['author', 'player', 'user', 'players', 'teams', 'trainers', 'admins', 'watchers', 'children'])
const toPerson = (value: unknown) => value ?? { id: 0, display_name: '—', name: '—', image: null, rating: 0, players: [], pivot: {} }

/** Converts the fields of a response to the types that screens expect. A reviver for `JSON.parse`. */
export function parseReviver(field: string, value: unknown) {
  const convert = decimals.has(field) ? toNumber : people.has(field) && toPerson
  if (!convert) return value
  return Array.isArray(value) ? value.map(convert) : convert(value)
}
