import { createHmac, timingSafeEqual } from 'node:crypto'
import { now } from './clock'
import type { Caller } from './engine/call'
import { portalClubId } from './rights'
import { users } from './tables/accounts'
import { clubs } from './tables/clubs'

/** Constant, so that users stay signed in when the sample back end restarts. */
const secret = 'sample-secret'
export const tokenSeconds = 365 * 86_400

const signature = (content: string) => createHmac('sha256', secret).update(content).digest('hex')

export function tokenFor(userId: number) {
  const content = `${userId}.${now().getTime() + tokenSeconds * 1000}`
  return `${content}.${signature(content)}`
}

function userOf(authorization: string | null) {
  const [, content = '', id, expires, signed = ''] = /^Bearer ((\d+)\.(\d+))\.(\w+)$/.exec(authorization ?? '') ?? []
  const expected = signature(content)
  if (signed.length !== expected.length || !timingSafeEqual(Buffer.from(signed), Buffer.from(expected))) return
  if (Number(expires) < now().getTime()) return
  const user = users.get(Number(id))
  return user?.deleted_at ? undefined : user
}

const hostOf = (address: string | null) => (address && URL.canParse(address) ? new URL(address).hostname : undefined)

/** The user and the club of a request. Phone builds send the club's id in a header, 0 if none is selected. */
export function identify(request: Request): Caller {
  const user = userOf(request.headers.get('authorization'))
  const named = request.headers.get('x-club')
  if (named !== null) {
    const hasClub = clubs.get(Number(named)) !== undefined
    return { user, clubId: hasClub ? Number(named) : portalClubId, hasClub, pageHost: undefined }
  }
  const pageHost = hostOf(request.headers.get('origin')) ?? hostOf(request.headers.get('referer')) ?? new URL(request.url).hostname
  const club = clubs.first(({ subdomain }) => subdomain === pageHost.split('.')[0])
  // Unknown hosts, such as localhost, show the first club.
  return { user, clubId: club?.id ?? 1, hasClub: true, pageHost }
}
