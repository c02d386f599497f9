import type { Team } from '@/models/Team'

/** Options with which other components open the dialog that enters a result. */
export interface EntryOptions {
  /** The sides are already known. */
  prepopulated?: boolean
  /** The user chooses the opponent from a given list. */
  customlistplayer?: boolean
  bothPlayers?: Team[]
  /** The dialog corrects a stored result. */
  updateResult?: boolean
  /** The Elo league in which the match counts. */
  league_id?: number | null
  /** The competition match to which the result belongs. */
  game_id?: number | null
  /** The number of games that win a set in this competition. */
  game_in_set?: number | null
  focus?: boolean
  elo?: boolean
}

interface Opening {
  options: EntryOptions
  partner: Team[]
  elo: number | string
  isDoubles: boolean
  /** The sides of the result to correct. */
  stored?: Team[]
}

/** The sides that are known when the dialog opens. With two sides, it starts with the score. */
export function startingSides({ options, partner, elo, isDoubles, stored }: Opening, own: Team): Team[] {
  const { bothPlayers = [], prepopulated } = options
  // The score belongs to the sides in the order of the result, which may differ from the order in the match.
  if (stored) return stored
  if (bothPlayers.length === 2) return bothPlayers
  // With several own pairs, the user chooses the one that played.
  if (prepopulated && elo) return partner.length === 1 ? partner : []
  if (partner.length && !prepopulated) return [own, partner.at(-1)!]
  if (partner.length === 2) return partner
  return isDoubles ? [] : [own]
}

/** The opponent, whose style of play the user can rate after a singles match. */
export function opponentOf([first, second]: Team[], userId: number): Team | undefined {
  return first?.players.some(player => player.id === userId) ? second : first
}
