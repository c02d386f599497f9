import { bit, calls, holds, idOf, list, nearest, number, resource, text, type Call } from '../engine'
import { administers } from '../people'
import { trainerOffers, users, type TrainerOfferRow } from '../world/accounts'
import { clubs } from '../world/clubs'
import { userResource } from './users'

const offerOf = (userId: number) => trainerOffers.first(offer => offer.user_id === userId)
const byAdministrators = (offer: TrainerOfferRow, call: Call) => administers(call, users.need(offer.user_id))

/** The list answers the trainers themselves, each with the offer. */
const trainers = {
  ...userResource,
  rows: () => users.where(user => !user.deleted_at && offerOf(user.id) !== undefined),
  filter: { club: userResource.filter!.club!, display_name: userResource.filter!.display_name!, available: holds<{ id: number }>(user => offerOf(user.id)?.available === 1) },
  sort: { ...userResource.sort, distance: nearest<{ primary_club_id: number | null }>(user => clubs.get(user.primary_club_id)) },
}

calls({ 'GET v2/trainer': call => list(trainers, call.including('trainer')) })

resource<TrainerOfferRow>({
  paths: ['trainer'],
  table: trainerOffers,
  may: { create: byAdministrators, update: (offer, call) => call.isMe(offer.user_id), delete: byAdministrators },
  fields: { available: bit, price: number, court_included: bit, description: text, show_phone: bit },
  fresh: call => ({ user_id: users.need(idOf(call.body.user_id) ?? 0).id, available: 1, price: 0, court_included: 0, description: '', show_phone: 1 }),
  create: (save, call) => offerOf(idOf(call.body.user_id)!) ?? save(),
})
