import { settings } from '@/app/settings'
import type { ClubMember } from '@/models/User'

interface MenuEntry {
  /** Message key of its label. */
  key: string
  icon: string
  path: string
}

const entry = (key: string, icon: string, path: string): MenuEntry => ({ key, icon: `/topnav/${icon}_1.svg`, path })

const ranks = entry('rankLjestvica', 'rankings', '/rankings')
const leagues = entry('lige', 'liga', '/liga')

const menu = [
  entry('Početna', 'home', '/'),
  entry('rezervacijaTerena', 'reservation', '/courts'),
  entry('igrai', 'players', '/player'),
  entry('rezultati', 'results', '/result'),
  ranks,
  entry('najaveMeeva', 'schedule', '/schedule'),
  leagues,
  entry('turniri', 'turnir', '/cup'),
  entry('parovi', 'doubles', '/doubles'),
  entry('novosti', 'news', '/news'),
  entry('oglasnik', 'classified', '/classified'),
  entry('oAplikaciji', 'about', '/info'),
]

/** The pages that a club offers. A tournament club has neither leagues nor a ranking list. */
export function mainMenu(club: { type: string; hide_ranks: boolean }) {
  const isTournamentClub = club.type === 'tournament'
  return menu.filter(item => {
    if (item === ranks) return club.hide_ranks && !isTournamentClub
    return item !== leagues || !isTournamentClub
  })
}

/** The clubs that the portal lists for a user: those among his first three, the portal itself counted but left out. */
export const portalClubs = (memberships: Record<string, ClubMember>) =>
  Object.entries(memberships)
    .slice(0, 3)
    .map(([id, club]) => ({ ...club, id: Number(id) }))
    .filter(club => club.id !== settings.portalClubId)
