import type { Game } from '@/models/Game'
import type { Score } from '@/models/MatchResult'

/** A match of a bracket that is only tried out. Exists only in the list that shows it. */
export interface LotMatch {
  id: number
  isPlayed: boolean
  /** 0: the result is not confirmed. */
  verified: 0 | 1
  /** The second side has won. */
  winner: boolean
  created_at: string
  court: { id: number; title: string } | null
  players: { id: number; name: string; user_image: string | null }[]
  /** Five pairs of games. */
  sets: Score[]
  comment_count: number
}

/** Converts the match for the cards of a real bracket. */
export function gameOf({ id, isPlayed, verified, winner, created_at, players, sets, comment_count }: LotMatch) {
  const sides = players.map(({ id: side, name, user_image }) => ({ id: side, display_name: name, image: user_image, link: `/player/${side}`, players: [{ id: side }], pivot: { verified } }))
  const result = {
    players: sides,
    teams: sides,
    sets,
    tie_break: [],
    winner: winner ? 1 : 0,
    verified_at: verified ? created_at : null,
    date: created_at,
    comment_count,
  }
  return { id, players: sides, is_surrendered: null, reservation: null, live: null, result: isPlayed ? result : null } as unknown as Game
}
