import { fail } from './engine/failure'
import { notify } from './notify'
import { isBlocked } from './rights'
import { displayName, noClubStatus, teams, users, type ClubStatus, type UserRow } from './tables/accounts'
import { clubs } from './tables/clubs'

const administratorsOf = (clubId: number) =>
  users.where(user => !user.deleted_at && user.club_status[clubId]?.admin === true && !isBlocked(user, clubId)).map(user => user.id)

/** Fails if the user is the club's only administrator, who must not leave or lose the role. */
export function requireOtherAdministrator(user: UserRow, clubId: number) {
  if (!user.club_status[clubId]?.admin || administratorsOf(clubId).some(id => id !== user.id)) return
  const { name } = clubs.need(clubId)
  fail(409, {
    hr: `${name} ostaje bez administratora. Prvo tu ulogu dajte nekome drugome.`,
    en: `${name} would be left without an administrator. Give another member that role first.`,
  })
}

/** Makes a user a member or an applicant, or blocks them. Notifies the administrators or the user. `by` is the user who changes it. */
export function setClubStatus(user: UserRow, clubId: number, type: ClubStatus['type'], by = user.id, message: string | null = null) {
  const before = user.club_status[clubId]
  user.club_status[clubId] = { ...noClubStatus, ...before, type, message }
  if (before?.type === type) return
  const club = clubs.need(clubId)
  const name = displayName(user)
  if (type === 'applicant') {
    notify('NewApplicant', administratorsOf(clubId), {
      message: { hr: `${name} želi u klub`, en: `${name} asks to join the club` },
      link: `/player/${user.id}`,
      from: user.id,
      by,
      club: clubId,
    })
  }
  if (type !== 'member') return
  for (const team of teams.where(row => row.players.includes(user.id))) team.club_ratings[clubId] ??= team.rating
  user.primary_club_id ??= clubId
  if (before?.type === 'applicant') {
    notify('ApplicationApproved', [user.id], { message: { hr: `Klub ${club.name} prihvatio je vaš zahtjev`, en: `${club.name} has accepted your request` }, link: '/', by })
  } else {
    notify('NewMember', administratorsOf(clubId), { message: { hr: `Novi član: ${name}`, en: `New member: ${name}` }, link: `/player/${user.id}`, from: user.id, by, club: clubId })
  }
}

/** Lets a user join a club: as an applicant if the club confirms new members, else as a member. */
export function joinClub(user: UserRow, clubId: number) {
  const type = user.club_status[clubId]?.type
  if (type === 'blocked' || type === 'member') return
  setClubStatus(user, clubId, clubs.need(clubId).validate_user ? 'applicant' : 'member')
}
