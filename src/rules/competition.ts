import { dayOf, endOfDay } from '@/app/dates'
import { t } from '@/app/i18n'
import type { Game } from '@/models/Game'
import type { CompetitionStatus, League } from '@/models/League'
import type { Tournament } from '@/models/Tournament'

export type Competition = League | Tournament

export const isLeague = (competition: Competition): competition is League => 'classification' in competition

interface Stage {
  /** A message key. */
  label: string
  /** The badge's colour class. */
  tone: string
  /** The competition's page during this stage, as a path below its own. */
  page: string
}

const stages: Record<CompetitionStatus, Stage> = {
  0: { label: 'U izradi', tone: 'badge-asphalt', page: '/open' },
  1: { label: 'Ždrijebanje', tone: 'is-orange', page: '/liga_create' },
  2: { label: 'U izradi', tone: 'is-red', page: '/open' },
  3: { label: 'Prijave', tone: 'is-green', page: '/open-onboarding' },
  4: { label: 'Aktivna', tone: '', page: '' },
  5: { label: 'Završena', tone: 'badge-asphalt', page: '' },
}

const unknown: Stage = { label: '', tone: '', page: '' }

/** The current stage of a league or a tournament. */
export function stageOf({ status, type }: { status: string; type?: string }): Stage {
  const stage = stages[status as CompetitionStatus] ?? unknown
  return status === '0' && type === 'private' ? { ...stage, page: '/privat' } : stage
}

type Classified = Pick<League, 'id' | 'classification'>

/** The path of a league. Elo leagues have their own pages. */
export const leaguePath = ({ id, classification }: Classified) => `/liga/${classification === 'elo' ? 'elo/' : ''}${id}`

/** The path of the league's page for its current stage. */
export const leaguePage = (league: Classified & Pick<League, 'status' | 'type'>) => leaguePath(league) + stageOf(league).page

/** Whether the last day of a deadline is over; false without a deadline. */
export const isDayOver = (day: string | null | undefined, now: Date) => Boolean(day) && endOfDay(day!) < now

/** Whether players can still sign up. A tournament without a deadline accepts no entries, a league without one accepts them. */
export const takesEntries = (competition: Competition, now: Date) => {
  const deadline = deadlineOf(competition)
  return deadline ? !isDayOver(deadline, now) : isLeague(competition)
}

export const deadlineOf = (competition: Competition) =>
  competition.application_deadline ?? (isLeague(competition) ? competition.finish_onboarding : null)

export function competitionLabel(competition: Competition) {
  if (isLeague(competition)) return t(competition.classification === 'elo' ? 'eloLiga2' : 'Liga')
  return `${t('turnir')} ${competition.cup_scoring ?? ''}`.trim()
}

export const competitionPath = (competition: Competition) => (isLeague(competition) ? leaguePath(competition) : `/cup/${competition.id}`)

/** Whether a league has ended: after its last day, or when an administrator finishes it. */
export const isLeagueOver = ({ status, finish_date }: Pick<League, 'status' | 'finish_date'>, now: Date) => status === '5' || isDayOver(finish_date, now)

/** The number of places in a league's groups. If `boarding_type` is 1, it limits the entries. */
export const placesIn = ({ players_in_groups, number_of_groups }: Pick<League, 'players_in_groups' | 'number_of_groups'>) => players_in_groups * number_of_groups

const lastRounds = ['Finale', 'Polufinale', 'etvrtfinale', 'Osmina finala', 'Šesnaestina finala', '1/32', '1/64', '1/128']

/** The message key for a competitor's last round. "*": won the tournament; "3/5": reached the third of five rounds. */
export function roundReached(status: string) {
  if (status === '*') return 'pobjednik'
  const [round, rounds] = status.split('/').map(Number)
  return lastRounds[rounds! - round!] ?? ''
}

/** Whole days until the end of a competition's last day; negative: it has ended. */
export const daysLeft = (lastDay: string, now: Date) => Math.floor((endOfDay(lastDay).getTime() - now.getTime()) / 86_400_000)

/**
 * The court booking for a match that is still to be played. Returns null for a past day or a deleted court: the match
 * needs a new booking.
 */
export function upcomingBooking({ reservation }: Pick<Game, 'reservation'>, today = dayOf()) {
  if (!reservation?.court || dayOf(reservation.from) < today) return null
  return { ...reservation, court: reservation.court }
}
