/** What lists show of a person, a team or a group. */
export interface Pickable {
  id: number
  display_name?: string
  name?: string
  image: string | null
  is_doubles?: boolean
  players?: { image: string | null }[]
}

/** Those whose name holds the text, in any letter case. */
export function named<T extends { display_name?: string }>(people: readonly T[], text: string): T[] {
  const part = text.trim().toLowerCase()
  return people.filter(({ display_name }) => !display_name || display_name.toLowerCase().includes(part))
}
