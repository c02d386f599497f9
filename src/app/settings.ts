/** The settings of a deployment. They are fixed when the application is built. `.env.example` lists them. */
const env = import.meta.env

/** A default for the sample back end. In a deployment the default is empty. */
const sample = (value: string) => (env.MODE === 'deployment' ? '' : value)

/** NaN if not set: it equals no id, not even 0. */
const recordId = (text: string) => Number(text || NaN)

const list = (text: string) => text.split(',').map(recordId)

export const settings = {
  /** Host of the REST back end. The sample back end is on the host that serves the application. */
  apiHost: (env.VITE_API_HOST || location.origin).replace(/\/$/, ''),
  oauthClientId: env.VITE_OAUTH_CLIENT_ID || '2',
  oauthClientSecret: env.VITE_OAUTH_CLIENT_SECRET || sample('sample'),

  /** Club addresses are "<subdomain>.<service domain>". They share the sign-in cookie. */
  serviceDomain: env.VITE_SERVICE_DOMAIN || 'localhost',
  /** A host without a club of its own: users choose a club there. */
  genericHost: env.VITE_GENERIC_HOST || sample('app.localhost'),
  /** Empty: the deployment has no portal. */
  portalUrl: env.VITE_PORTAL_URL || sample(`${location.protocol}//portal.localhost${location.port && `:${location.port}`}`),
  /** The phone application opens links to hosts that end with this. */
  deepLinkSuffix: env.VITE_DEEP_LINK_SUFFIX || '.localhost',

  realtimeHost: env.VITE_REALTIME_HOST || location.hostname,
  realtimePort: Number(env.VITE_REALTIME_PORT || location.port || (location.protocol === 'https:' ? 443 : 80)),
  /** Empty: the deployment has no live updates. */
  realtimeKey: env.VITE_REALTIME_KEY || sample('sample-key'),

  imageResizeHost: env.VITE_IMAGE_RESIZE_HOST || '',
  /** Empty: the deployment accepts no cards. */
  stripeKey: env.VITE_STRIPE_KEY ?? sample('pk_test_sample'),

  portalClubId: recordId(env.VITE_PORTAL_CLUB_ID || sample('26')),
  /** The club that operators may open while it is not active. */
  operatorClubId: recordId(env.VITE_OPERATOR_CLUB_ID || sample('4')),
  /** The league in which a set can have up to nine games. */
  nineGamesLeagueId: recordId(env.VITE_NINE_GAMES_LEAGUE_ID || sample('644')),
  /** The shop category that contains racquet strings. */
  stringsCategoryId: recordId(env.VITE_STRINGS_CATEGORY_ID || sample('3')),
  operatorIds: list(env.VITE_OPERATOR_IDS || sample('1,2')),
  supportUserId: recordId(env.VITE_SUPPORT_USER_ID || sample('2')),
  supportPhone: env.VITE_SUPPORT_PHONE || sample('+385 1 555 0100'),
  webSite: env.VITE_WEB_SITE || sample('https://www.example.com'),

  /** The time zone of all clubs. Hours of courts and matches are in it. */
  clubTimeZone: env.VITE_CLUB_TIME_ZONE || 'Europe/Zagreb',

  iosStoreUrl: env.VITE_IOS_STORE_URL || sample('https://apps.example.com/ios'),
  androidStoreUrl: env.VITE_ANDROID_STORE_URL || sample('https://apps.example.com/android'),

  push: {
    apiKey: env.VITE_PUSH_API_KEY || '',
    authDomain: env.VITE_PUSH_AUTH_DOMAIN || '',
    databaseURL: env.VITE_PUSH_DATABASE_URL || '',
    projectId: env.VITE_PUSH_PROJECT_ID || '',
    storageBucket: env.VITE_PUSH_STORAGE_BUCKET || '',
    messagingSenderId: env.VITE_PUSH_SENDER_ID || '',
    appId: env.VITE_PUSH_APP_ID || '',
    measurementId: env.VITE_PUSH_MEASUREMENT_ID || '',
  },
  pushPublicKey: env.VITE_PUSH_PUBLIC_KEY || '',
}
