/*
 * Builds the administration menu for one viewer as a list of groups with entries. Each call
 * creates the groups anew, and the viewer's rights decide which of them are joined at the end, in
 * the fixed order club, statistics, service. It reads no store and checks no access: it only
 * decides what is listed.
 */
import type { IconDefinition } from '@fortawesome/free-solid-svg-icons'
import {
  faBagShopping, faBan, faBell, faBoxOpen, faBuilding, faCalendarDays, faChartColumn, faClipboardList, faClockRotateLeft, faCreditCard,
  faIdCard, faListCheck, faPeopleGroup, faRepeat, faScrewdriverWrench, faTableCellsLarge, faTrophy, faUsers, faUsersGear,
} from '@fortawesome/free-solid-svg-icons'

export interface AdminEntry {
  /** The label's message key. */
  key: string
  /**
   * Has no language prefix, like the paths that localePath converts.
   */
  path: string
  icon: IconDefinition
}

export interface AdminGroup {
  /** The heading's message key. */
  title?: string
  /** The group that administrators use most. The page highlights it. */
  isMain?: boolean
  entries: AdminEntry[]
}

/**
 * The rights are independent of each other: an administrator who isn't also staff gets no
 * statistics.
 */
interface Viewer {
  isAdmin: boolean
  isStaff: boolean
  isOperator: boolean
  isSupport: boolean
}

const entry = (key: string, path: string, icon: IconDefinition): AdminEntry => ({ key, path, icon })

/** The menu of the administration pages. Administrators see the club's data, staff see the statistics, operators see the whole service. */
export function adminMenu({ isAdmin, isStaff, isOperator, isSupport }: Viewer): AdminGroup[] {
  // isSupport matters only inside these groups, so support without isAdmin gets neither of the two
  // additional entries.
  const club: AdminGroup[] = [
    {
      isMain: true,
      entries: [
        entry('tereni', '/admin/courts', faTableCellsLarge),
        entry('plaanja', '/admin/payments', faCreditCard),
        entry('lanstvo2', '/admin/membership', faIdCard),
      ],
    },
    {
      entries: [
        entry('upravljajKorisnicima', '/admin/users', faUsersGear),
        entry('podaciOKlubu', '/admin/club/edit', faBuilding),
        ...(isSupport
          ? [entry('izvjetaji', '/admin/reports', faChartColumn), entry('Pretplate', '/admin/subscriptions', faRepeat)]
          : []),
      ],
    },
    {
      title: 'proizvodiIUsluge',
      entries: [
        entry('proizvodi', '/shop', faBagShopping),
        entry('usluge', '/services', faBell),
        entry('Špananje', '/services/stringing', faScrewdriverWrench),
        entry('Radni nalozi', '/admin/workorders', faListCheck),
        entry('narudbe', '/admin/orders', faBoxOpen),
      ],
    },
  ]
  // Two of these paths start with /admin/reports/ plus "reservation", but they depend on isStaff
  // alone, not on isSupport as /admin/reports does.
  const figures: AdminGroup = {
    title: 'statistika',
    entries: [
      entry('Popis rezervacija', '/admin/reservation', faCalendarDays),
      entry('Najviše rezervacija', '/admin/reports/reservations', faTrophy),
      entry('Najviše otkazivanje', '/admin/reports/reservationCancelations', faBan),
      entry('Posljednja otkazivanja', '/admin/reports/reservationLastCancelations', faClockRotateLeft),
    ],
  }
  const service: AdminGroup = {
    title: 'superadmin',
    entries: [
      entry('korisnici', '/superadmin/users', faUsers),
      entry('klubovi', '/superadmin', faClipboardList),
      entry('multiTimovi', '/superadmin/multiteam', faPeopleGroup),
    ],
  }
  // `club` is already a list of groups, the other two are single groups. An administrator who is
  // also staff gets 3 + 1 groups with 10 + 4 entries; a viewer without rights gets an empty list.
  return [...(isAdmin ? club : []), ...(isStaff ? [figures] : []), ...(isOperator ? [service] : [])]
}
