import { clearTables } from '../engine/table'
import { seedAccounts } from './accounts'
import { seedCalendar } from './calendar'
import { seedClubs } from './clubs'
import { seedCommunity } from './community'
import { seedCourts } from './courts'
import { seedLargeClub } from './large'
import { seedLeagues } from './leagues'
import { seedLive } from './live'
import { seedMoney } from './money'
import { seedNotifications } from './notifications'
import { seedPlayStyles } from './playStyles'
import { seedPupils } from './pupils'
import { seedResults } from './results'
import { seedSchool } from './school'
import { seedShop } from './shop'
import { seedThreads } from './threads'
import { seedTournaments } from './tournaments'
import { seedUsualDays } from './usualDays'

/** The order matters: some functions use rows that earlier ones have added. */
const areas = [
  seedClubs,
  seedAccounts,
  seedCourts,
  seedSchool,
  seedCalendar,
  seedPupils,
  seedMoney,
  seedThreads,
  seedLeagues,
  seedTournaments,
  seedLive,
  seedResults,
  seedPlayStyles,
  seedShop,
  seedCommunity,
  seedNotifications,
  seedUsualDays,
]

/** Replaces all data with the seed data. Its dates are relative to today. */
export function seedAll() {
  clearTables()
  for (const seed of areas) seed()
  if (process.env.CLUB === 'large') seedLargeClub()
}
