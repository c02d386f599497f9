/*
 * Covers signing in, choosing a new password by mailed link, and two changes to the signed-in
 * user's own record. A sign-in answers with a token from `tokenFor`, and the social page puts the
 * same kind of token into its first link. For a new password, one route stores a random token in
 * `resets` and a link in `mails`, a second hands the mails out, and a third accepts the token and
 * uses it up. Both stores live in the module's memory, so a restart empties them and open links
 * stop working.
 */
import { randomUUID } from 'node:crypto'
import { fail, failOnErrors, publicRoutes, routes, text, type Call } from '../engine'
import { tokenFor, tokenSeconds } from '../identity'
import { translate } from '../texts'
import { account, displayName, users } from '../tables/accounts'
import { passwordErrors, signedInUser } from './users'

/** User ids by the token in the link for a new password. */
const resets = new Map<string, number>()
/** Mails that the real service would send, newest first. */
const mails: { to: string; link: string }[] = []

/**
 * Ignores case and outer spaces, and skips deleted accounts. A missing address is turned into text
 * first, so `trim` can't throw.
 */
const accountOf = (email: unknown) =>
  users.first(user => !user.deleted_at && user.email.toLowerCase() === String(email ?? '').trim().toLowerCase())

/**
 * Links in mails and on the social page must lead to the site that sent the request, which can
 * have another origin than this service.
 */
const pageOrigin = ({ request, origin }: Call) => {
  const referer = request.headers.get('referer')
  // `canParse` keeps a malformed referer from throwing in `new URL`. The call's own origin is the
  // last resort.
  return request.headers.get('origin') ?? (referer && URL.canParse(referer) ? new URL(referer).origin : origin)
}

/**
 * Replaces four characters by numeric entities, a double quote by number 34 for instance.
 * Attribute values that use it must stand in double quotes.
 */
const escape = (value: string) => value.replace(/[&<>"]/g, sign => `&#${sign.charCodeAt(0)};`)

/** Replaces the provider's sign-in page. Has a link for each possible result. */
function socialPage(call: Call) {
  const service = call.path.service!
  const profile = { email: 'new.player@example.com', id: '1000200300', token: 'sample-profile', name: 'Jana Kolar', service }
  // `v2/login/connect` stores profiles in the same `service:id` form. Until a user has connected
  // this one, the fixed member account takes its place.
  const user = users.first(({ profiles }) => profiles.includes(`${service}:${profile.id}`)) ?? users.need(account.member)
  const link = (page: string, query: Record<string, string>, label: string) =>
    `<a href="${escape(`${pageOrigin(call)}/login/social${page}?${new URLSearchParams(query)}`)}">${escape(label)}</a>`
  return new Response(`<!DOCTYPE html>
<html lang="en"><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>Sign in with ${escape(service)}</title>
<style>body{font:1.125rem/1.5 system-ui;max-width:26rem;margin:10vh auto;padding:0 1rem}a{display:block;margin:.75rem 0;padding:.9rem 1rem;border-radius:.5rem;background:#1272b5;color:#fff;text-decoration:none}</style>
<h1>Sign in with ${escape(service)}</h1>
${link('', { token: tokenFor(user.id) }, `As ${displayName(user)}, who has an account`)}
${link('/new', profile, `As ${profile.name}, who has none yet`)}
${link('/error', { message: translate({ hr: 'Prijava je prekinuta.', en: 'The sign-in was cancelled.' }, call.language) }, 'Cancel')}
</html>`, { headers: { 'Content-Type': 'text/html; charset=utf-8' } })
}

publicRoutes({
  'POST oauth/token': ({ body }) => {
    const user = accountOf(body.username)
    // An unknown address and a wrong password get the same answer, so the reply doesn't tell which
    // of them failed.
    if (!user || user.password !== body.password) fail(400, 'The e-mail address or the password is wrong.')
    return { token_type: 'Bearer', expires_in: tokenSeconds, access_token: tokenFor(user.id) }
  },
  'GET v2/login/:service': socialPage,
  'POST v2/login/reset': call => {
    const user = accountOf(call.body.email)
    // Ends with the same empty reply as for a known address, so the caller can't see whether the
    // account exists.
    if (!user) return
    const token = randomUUID()
    resets.set(token, user.id)
    // Croatian pages have no language prefix. For `en` the path becomes `/en/login/reset/` and the
    // token.
    const prefix = call.language === 'hr' ? '' : `/${call.language}`
    const link = `${pageOrigin(call)}${prefix}/login/reset/${token}`
    mails.unshift({ to: user.email, link })
  },
  'GET sample/mails': () => mails,
  'POST v2/login/new_reset': ({ body }) => {
    const user = accountOf(body.email)
    const token = String(body.token)
    // The token must have been issued for this very account. An unknown token yields undefined,
    // which equals no user id.
    if (!user || resets.get(token) !== user.id) {
      const message = { hr: 'Ova poveznica više ne vrijedi.', en: 'This link is no longer valid.' }
      return fail(422, message, { token: [message] })
    }
    // Stands before the two changes below, so a rejected password leaves the link usable for
    // another try.
    failOnErrors(passwordErrors(body.password, body.password_confirmation))
    user.password = String(body.password)
    resets.delete(token)
  },
})

routes({
  'GET v2/me': call => ({ user: signedInUser(call) }),
  'POST v2/me/set-locale': ({ me, body }) => {
    // An empty locale keeps the current language.
    me.lang = text(body, 'locale', me.lang) || me.lang
  },
  'POST v2/login/connect': ({ me, body }) => {
    me.profiles.push(`${body.service}:${body.id}`)
  },
})
