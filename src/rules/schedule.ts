import { clubTime } from '@/app/clubTime'

interface Announced {
  from: string
  players: readonly { id: number }[]
}

const twoHours = 7_200_000

export const hasTwoSides = ({ players }: Pick<Announced, 'players'>) => players.length === 2

export const listedSince = (now: Date) => new Date(now.getTime() - twoHours)

/** Whether the schedule shows a match: it has two different sides, and it starts later or has started in the last two hours. */
export const isListed = (match: Announced, now: Date) =>
  hasTwoSides(match) && match.players[0]!.id !== match.players[1]!.id && clubTime(match.from) > listedSince(now)
