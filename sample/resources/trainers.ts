/*
 * Serves trainers in two shapes: a list of users who have an offer in the chosen club, and the
 * offers themselves, which are created, changed and deleted as rows of their own. The list builds
 * on the user resource and finds each user's offer through `listedOffer`, so the selection, the
 * `available` filter and the included offer agree on the club.
 */
import { bit, byDistance, idOf, list, number, onlyIf, resource, routes, text, type Call } from '../engine'
import { administers, offerIn } from '../people'
import { portalClubId } from '../rights'
import { trainerOffers, users, type TrainerOfferRow, type UserRow } from '../tables/accounts'
import { clubs } from '../tables/clubs'
import { userResource } from './users'

/** A trainer's offer in the filtered club, or in any club without a filter. */
const listedOffer = ({ id }: { id: number }, call: Call) => offerIn(Number(call.filters.club) || portalClubId, id)

/** The list of trainers contains users, each with their offer. */
const trainers = {
  ...userResource,
  include: { ...userResource.include, trainer: listedOffer },
  rows: (call: Call) => users.where(user => !user.deleted_at && listedOffer(user, call) !== undefined),
  filter: {
    club: userResource.filter!.club!,
    display_name: userResource.filter!.display_name!,
    available: onlyIf<UserRow>((user, call) => listedOffer(user, call)?.available === 1),
  },
  sort: { ...userResource.sort, distance: byDistance<{ primary_club_id: number | null }>(user => clubs.get(user.primary_club_id)) },
}

routes({ 'GET v2/trainer': call => list(trainers, call.withIncludes('trainer')) })

/**
 * Being administrator of the offer's club is not enough: the caller must also administer the user
 * it is for.
 */
const isAdministratorOf = (offer: TrainerOfferRow, call: Call) =>
  call.isAdministrator(offer.club_id) && administers(call, users.need(offer.user_id))

resource<TrainerOfferRow>({
  paths: ['trainer'],
  table: trainerOffers,
  may: { create: isAdministratorOf, update: (offer, call) => call.isMe(offer.user_id), delete: isAdministratorOf },
  fields: { available: bit, price: number, court_included: bit, description: text, show_phone: bit },
  defaults: call => ({
    user_id: users.need(idOf(call.body.user_id) ?? 0).id, club_id: call.clubId,
    available: 1, price: 0, court_included: 0, description: '', show_phone: 1,
  }),
  // A repeated request answers with the offer that exists, unchanged, so a user gets no second
  // offer in the same club.
  create: (save, call) =>
    trainerOffers.first(offer => offer.user_id === idOf(call.body.user_id) && offer.club_id === call.clubId) ?? save(),
})
