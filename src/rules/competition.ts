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
  /** The badge's colour. */
  tone: string
  /** The page that serves a competition meanwhile, below its own. */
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

/** How far a league or a tournament has come. */
export function stageOf({ status, type }: { status: string; type?: string }): Stage {
  const stage = stages[status as CompetitionStatus] ?? unknown
  return status === '0' && type === 'private' ? { ...stage, page: '/privat' } : stage
}

type Classified = Pick<League, 'id' | 'classification'>

/** The pages of an Elo league lie under an address of their own. */
export const leaguePath = ({ id, classification }: Classified) => `/liga/${classification === 'elo' ? 'elo/' : ''}${id}`

/** The page on which a league stands now. */
export const leaguePage = (league: Classified & Pick<League, 'status' | 'type'>) => leaguePath(league) + stageOf(league).page

/** A deadline holds until its day is over; without one nothing passes. */
export const isDayOver = (day: string | null | undefined, now: Date) => Boolean(day) && endOfDay(day!) < now

/** Whether one may still sign up; a tournament without a deadline takes nobody. */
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

/** A league ends with its last day, or when its administrators finish it. */
export const isLeagueOver = ({ status, finish_date }: Pick<League, 'status' | 'finish_date'>, now: Date) => status === '5' || isDayOver(finish_date, now)

/** The places of a league, which limit its entries where that was chosen. */
export const placesIn = ({ players_in_groups, number_of_groups }: Pick<League, 'players_in_groups' | 'number_of_groups'>) => players_in_groups * number_of_groups

const lastRounds = ['Finale', 'Polufinale', 'etvrtfinale', 'Osmina finala', 'Šesnaestina finala', '1/32', '1/64', '1/128']

/** How far a tournament's competitor has come: "*" has won it, "3/5" reached the third of five rounds. A message key. */
export function roundReached(status: string) {
  if (status === '*') return 'pobjednik'
  const [round, of] = status.split('/').map(Number)
  return lastRounds[of! - round!] ?? ''
}

/** Whole days until a competition's last day is over; below 0 it is. */
export const daysLeft = (lastDay: string, now: Date) => Math.floor((endOfDay(lastDay).getTime() - now.getTime()) / 86_400_000)

/** The booking in which a match will be played. One from a past day or without its court counts as none: the match needs another. */
export function courtToCome({ reservation }: Pick<Game, 'reservation'>, today = dayOf()) {
  if (!reservation?.court || dayOf(reservation.from) < today) return null
  return { ...reservation, court: reservation.court }
}
