import { settings } from '@/app/settings'
import type { ClubMember } from '@/models/User'

interface MenuEntry {
  /** The label's message key. */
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

/** The menu of a club. Tournament clubs have no leagues and no ranking list. */
export function mainMenu(club: { type: string; hide_ranks: boolean }) {
  const isTournamentClub = club.type === 'tournament'
  return menu.filter(item => {
    if (item === ranks) return club.hide_ranks && !isTournamentClub
    return item !== leagues || !isTournamentClub
  })
}

/** The clubs that the portal lists for a user: the first three of their clubs, without the portal itself if it is among them. */
export const portalClubs = (memberships: Record<string, ClubMember>) =>
  Object.entries(memberships)
    .slice(0, 3)
    .map(([id, club]) => ({ ...club, id: Number(id) }))
    .filter(club => club.id !== settings.portalClubId)
