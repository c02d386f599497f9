import { clearTables } from '../engine/table'
import { fillAccounts } from './accounts'
import { fillCalendar } from './calendar'
import { fillClubs } from './clubs'
import { fillCommunity } from './community'
import { fillCourts } from './courts'
import { fillLargeClub } from './large'
import { fillLeagues } from './leagues'
import { fillLive } from './live'
import { fillMoney } from './money'
import { fillNotifications } from './notifications'
import { fillPlayStyles } from './playStyles'
import { fillPupils } from './pupils'
import { fillResults } from './results'
import { fillSchool } from './school'
import { fillShop } from './shop'
import { fillThreads } from './threads'
import { fillTournaments } from './tournaments'

/** In this order: an area may build on those before it. */
const areas = [
  fillClubs,
  fillAccounts,
  fillCourts,
  fillSchool,
  fillCalendar,
  fillPupils,
  fillMoney,
  fillThreads,
  fillLeagues,
  fillTournaments,
  fillLive,
  fillResults,
  fillPlayStyles,
  fillShop,
  fillCommunity,
  fillNotifications,
]

/** Puts the world at its start, with all its dates counted from today. */
export function fillWorld() {
  clearTables()
  for (const fill of areas) fill()
  if (process.env.CLUB === 'large') fillLargeClub()
}
