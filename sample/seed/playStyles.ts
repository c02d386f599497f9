/*
 * Adds ratings of two opponents' play styles, given by other players.
 */
import { moment, onDay } from '../clock'
import { account } from '../tables/accounts'
import { playStyles } from '../tables/playStyles'
import { opponent } from './calendar'

/** One player has several ratings, one has a rating without strokes, the others have none. */
export function seedPlayStyles() {
  // The owner's id also serves as the age in days, so owner 24 rated 24 days ago and different
  // owners get different dates.
  const rate = (player_id: number, owner_id: number, type: number, speed: number, strokes: number[]) =>
    playStyles.add({ player_id, owner_id, data: { play: { type, speed }, strokes }, created_at: moment(onDay(-owner_id, 20)) })
  rate(opponent.often, 24, 70, 55, [80, 60, 40, 50, 30, 40])
  rate(opponent.often, 33, 60, 65, [75, 65, 35, 55, 40, 30])
  rate(opponent.often, 35, 80, 50, [90, 55, 45, 40, 35, 35])
  rate(opponent.often, account.member, 65, 60, [85, 55, 30, 60, 25, 45])
  rate(opponent.fourTimes, 36, 30, 45, [])
}
