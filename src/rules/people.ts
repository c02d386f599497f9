/** The fields of a user, a team or a group that lists show. */
export interface Pickable {
  id: number
  display_name?: string
  name?: string
  image: string | null
  is_doubles?: boolean
  range?: string
  players?: { image: string | null }[]
}

/** The text in lower case, without accents. */
const comparable = (text: string) => text.toLowerCase().normalize('NFD').replace(/\p{M}/gu, '').replaceAll('đ', 'd')

/** Filters records by name. Finds names that contain all words of the text, in any order, with or without accents. */
export function filterByName<T extends { display_name?: string; name?: string }>(records: readonly T[], text: string): T[] {
  const words = comparable(text).split(/\s+/)
  return records.filter(({ display_name, name = '' }) => {
    const searched = comparable(display_name ?? name)
    return !searched || words.every(word => searched.includes(word))
  })
}

/** The age ranges of people who have the same name as another person in the list, by id. */
export function rangesOfSameNames(people: readonly Pickable[]) {
  const names = new Set<string | undefined>()
  const repeated = new Set<string | undefined>()
  for (const { display_name } of people) (names.has(display_name) ? repeated : names).add(display_name)
  return new Map(people
    .filter(({ display_name, is_doubles }) => !is_doubles && repeated.has(display_name))
    .map(({ id, range }) => [id, range]))
}

/** The path of a user's or a team's page. */
export function pageOf({ id, link, players = [] }: { id: number; link?: string; players?: readonly { id?: number; link?: string }[] }) {
  if (players.length === 2) return `/doubles/${id}`
  return players[0]?.link || link || `/player/${players[0]?.id ?? id}`
}

interface Side {
  players: readonly { id: number }[]
}

/** Whether one of the sides already includes a player of the team. */
export const playsIn = (team: Side, sides: readonly Side[]) =>
  sides.some(({ players }) => players.some(({ id }) => team.players.some(player => player.id === id)))
