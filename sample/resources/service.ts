/*
 * Reports the app versions, gives browser tests control of data, clock and notifications, and
 * signs access to a user's private realtime channel.
 */
import { setNow } from '../clock'
import { fail, idOf, publicRoutes, routes } from '../engine'
import { notify } from '../notify'
import { channelSignature } from '../realtime'
import { seedAll } from '../seed'

publicRoutes({
  'GET api/status': () => ({ appVersion: '13.20', ios: '13.20', android: '13.20' }),

  // For browser tests.
  'POST sample/reset'() {
    // The clock is set first, so seeding doesn't run under a time that an earlier test chose.
    setNow(new Date())
    seedAll()
  },
  'POST sample/clock': ({ body }) => setNow(new Date(String(body.time))),
  'POST sample/notify': ({ body }) => {
    notify('TestNotification', [idOf(body.user) ?? fail(422, 'Which user?')], { message: String(body.message ?? ''), link: String(body.link ?? '') })
  },
})

routes({
  'POST broadcasting/auth': ({ me, body }) => {
    const channel = String(body.channel_name)
    // User 7 gets a signature for `private-App.User.7` and for no other channel.
    if (channel !== `private-App.User.${me.id}`) fail(403, 'Not your channel')
    return { auth: channelSignature(String(body.socket_id), channel) }
  },
})
