/*
 * Stores how members rate each other's play and lists the ratings by player or author. Input is
 * brought into fixed ranges before it is saved, so odd values are adjusted instead of refused.
 */
import { moment } from '../clock'
import { anyOf, idOf, resource, signedInUsers, type Body, type Field } from '../engine'
import { person } from '../people'
import { users } from '../tables/accounts'
import { playStyles, type PlayStyleRow } from '../tables/playStyles'

/**
 * Gives a whole number from 0 to 100: 70.6 becomes 71, 140 becomes 100, and text that is no number
 * becomes 0 through the fallback for NaN.
 */
const percent = (value: unknown) => Math.min(Math.max(Math.round(Number(value)) || 0, 0), 100)

const style: Field<PlayStyleRow['data']> = body => {
  const { play, strokes } = (body.data ?? {}) as { play?: Body; strokes?: unknown[] }
  return {
    play: { type: percent(play?.type), speed: percent(play?.speed) },
    strokes: Array.isArray(strokes) ? strokes.slice(0, 6).map(percent) : [],
  }
}

/** Ratings can't be changed. A member's new rating is added to their earlier ones. */
resource<PlayStyleRow>({
  paths: ['play_style'],
  table: playStyles,
  show: ({ player_id, ...row }) => ({ ...row, player: { id: player_id } }),
  include: { owner: row => person(row.owner_id) },
  everyClub: true,
  unpaged: true,
  filter: { player: anyOf(row => row.player_id), owner: anyOf(row => row.owner_id) },
  may: { create: signedInUsers },
  fields: { data: style },
  // An unknown or missing player fails at need, so no rating is stored for them.
  defaults: call => ({
    player_id: users.need(idOf(call.body.player) ?? 0).id,
    owner_id: call.me.id,
    data: { play: { type: 0, speed: 0 }, strokes: [] },
    created_at: moment(),
  }),
})
