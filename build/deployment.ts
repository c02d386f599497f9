import type { Plugin } from 'vite'

const required = ['VITE_API_HOST', 'VITE_SERVICE_DOMAIN']

/** Puts the deployment's own values into the page head of index.html. Its build fails without the settings that every sign-in needs. */
export function deployment(): Plugin {
  let values: Record<string, string | undefined>
  return {
    name: 'deployment',
    configResolved({ env, mode }) {
      const missing = required.filter(name => !env[name])
      if (mode === 'deployment' && missing.length) throw new Error(`${missing.join(' and ')} must be set in .env.deployment`)
      values = { publicUrl: env.VITE_PUBLIC_URL, iosStoreId: env.VITE_IOS_STORE_ID }
    },
    // A tag without its value is left out.
    transformIndexHtml: html => html.replace(/^.*%(publicUrl|iosStoreId)%.*\n/gm, (tag, name: string) => (values[name] ? tag.replace(`%${name}%`, values[name]) : '')),
  }
}
