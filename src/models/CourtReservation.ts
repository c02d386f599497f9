import { http, isRefusal } from '@/app/http'
import { BaseModel } from './BaseModel'
import type { ReservationCategory } from './ReservationCategory'
import type { ReservationPayment } from './ReservationPayment'
import type { Surface } from './Surface'
import type { Team } from './Team'
import type { ClubMember, Person, User, WalletBalance } from './User'

export type BookingType = 'players' | 'doubles' | 'in_behalf' | 'guest' | 'special' | 'school_group'

/** A user in a booking, with the fields that payments need. */
export type BookedPlayer = Pick<User, 'id' | 'display_name' | 'image' | 'club_member'> & { wallets: WalletBalance[]; membership: string }

export type BookedTeam = Omit<Team, 'players'> & { players: BookedPlayer[] }

/** A booking of one court for consecutive slots of a day. */
export class CourtReservation extends BaseModel {
  static resource = 'reservation'
  declare id: number
  /** null: the court was deleted later. */
  declare court: {
    id: number
    name: string
    surface: Surface
    club: { id: number; name: string; logo: string | null; city?: string }
  } | null
  declare from: string
  declare to: string
  declare type: BookingType
  declare name: string
  declare category: ReservationCategory | null
  /** The booker's side first. */
  declare players: BookedTeam[]
  /** One price for each side, in the order of `players`. */
  declare prices: number[]
  declare is_paid: boolean
  declare payment_invoice: string | null
  declare payment_note: string | null
  declare payment_user: Person | null
  declare payment_date: string | null
  declare payments?: ReservationPayment[]
  declare created_by: { id: number; display_name: string; club_member: Record<string, Partial<Pick<ClubMember, 'type' | 'cashier' | 'admin'>>> } | null
  declare created_at: string
  declare competition:
    | { type: 'App\\Models\\TournamentRound'; object: { tournament_id: number } }
    | { type: 'App\\Models\\League\\Group'; object: { league_id: number } }
    | null
  declare game: { id: number; players: Team[]; reservation: { id: number; from: string; to: string } } | null
  declare watchers: Person[]
  declare school_group_id: number | null
  declare school_performances?: Record<string, { id: number }>
  declare deleted_at: string | null
  declare canceled_by: Person | null

  /**
   * Changes the players of a booking. Loads the booking first, because others may have joined or left since it was
   * shown. If the response is lost, loads it again to see whether the change was saved.
   */
  static async changePlayers(id: number, change: (sides: BookedTeam[]) => readonly object[], group?: object) {
    const booking = await CourtReservation.find(id)
    const sides = ({ players }: CourtReservation) => players.map(side => side.id).join()
    try {
      await new CourtReservation({ ...booking, players: change(booking.players), ...(group && { group }) }).save()
    } catch (error) {
      if (isRefusal(error) || sides(await CourtReservation.find(id)) === sides(booking)) throw error
    }
  }

  /** Removes the receipt of a whole booking. With a receipt, the booking counts as paid. */
  static clearReceipt(id: number, is_paid: boolean) {
    return new CourtReservation({ id, payment_invoice: null, payment_user: {}, payment_note: null, is_paid }).save()
  }

  static async isCancelled(id: number) {
    return (await CourtReservation.find(id)).deleted_at !== null
  }

  /** Cancels all the bookings, or none if one of them can't be cancelled. */
  static async cancelAll(reservations: readonly CourtReservation[]) {
    await http.post('v2/reservation/deleteMany', { reservations })
  }
}
