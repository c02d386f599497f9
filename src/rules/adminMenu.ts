import type { IconDefinition } from '@fortawesome/free-solid-svg-icons'
import {
  faBagShopping, faBan, faBell, faBoxOpen, faBuilding, faCalendarDays, faChartColumn, faClipboardList, faClockRotateLeft, faCreditCard,
  faIdCard, faListCheck, faPeopleGroup, faRepeat, faScrewdriverWrench, faTableCellsLarge, faTrophy, faUsers, faUsersGear,
} from '@fortawesome/free-solid-svg-icons'

export interface AdminEntry {
  /** Message key of its label. */
  key: string
  path: string
  icon: IconDefinition
}

export interface AdminGroup {
  /** Message key of its heading. */
  title?: string
  /** What an administrator comes for most often, set off from the rest. */
  isMain?: boolean
  entries: AdminEntry[]
}

interface Viewer {
  isAdmin: boolean
  isStaff: boolean
  isOperator: boolean
  isSupport: boolean
}

const entry = (key: string, path: string, icon: IconDefinition): AdminEntry => ({ key, path, icon })

/** What the administration offers to whom: the club's data to administrators, its figures to staff, the service to operators. */
export function adminMenu({ isAdmin, isStaff, isOperator, isSupport }: Viewer): AdminGroup[] {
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
  return [...(isAdmin ? club : []), ...(isStaff ? [figures] : []), ...(isOperator ? [service] : [])]
}
