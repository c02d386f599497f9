import type { Team } from '@/models/Team'

/** How the entry dialog is told about a match that its caller knows. */
export interface EntryOptions {
  /** The caller knows the sides. */
  prepopulated?: boolean
  /** The opponent is one of the caller's list. */
  customlistplayer?: boolean
  bothPlayers?: Team[]
  /** Corrects a stored result. */
  updateResult?: boolean
  /** An Elo league in which the match counts. */
  league_id?: number | null
  /** The match of a competition that was played. */
  game_id?: number | null
  /** To how many games the sets of its competition go. */
  game_in_set?: number | null
  focus?: boolean
  elo?: boolean
}

interface Opening {
  options: EntryOptions
  partner: Team[]
  elo: number | string
  isDoubles: boolean
  /** Those of the result that is corrected. */
  stored?: Team[]
}

/** The sides that are known when the dialog opens; with two of them it goes straight to the score. */
export function startingSides({ options, partner, elo, isDoubles, stored }: Opening, own: Team): Team[] {
  const { bothPlayers = [], prepopulated } = options
  // Its score belongs to its own sides, whose order may be another than the match's.
  if (stored) return stored
  if (bothPlayers.length === 2) return bothPlayers
  // Of several own pairs the first: they don't play each other.
  if (prepopulated && elo) return partner.slice(0, 1)
  if (partner.length && !prepopulated) return [own, partner.at(-1)!]
  if (partner.length === 2) return partner
  return isDoubles ? [] : [own]
}

/** Whose play the user may describe after a singles match. */
export function opponentOf([first, second]: Team[], userId: number): Team | undefined {
  return first?.players.some(player => player.id === userId) ? second : first
}
