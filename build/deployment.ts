import type { Plugin } from 'vite'

const required = ['VITE_API_HOST', 'VITE_SERVICE_DOMAIN']

/** Inserts the deployment's settings into the head of index.html. The build fails if a required setting is missing. */
export function deployment(): Plugin {
  let values: Record<string, string | undefined>
  return {
    name: 'deployment',
    configResolved({ env, mode }) {
      const missing = required.filter(name => !env[name])
      if (mode === 'deployment' && missing.length) throw new Error(`${missing.join(' and ')} must be set in .env.deployment`)
      values = { publicUrl: env.VITE_PUBLIC_URL, iosStoreId: env.VITE_IOS_STORE_ID }
    },
    // Removes tags without a value.
    transformIndexHtml: html => html.replace(/^.*%(publicUrl|iosStoreId)%.*\n/gm, (tag, name: string) => (values[name] ? tag.replace(`%${name}%`, values[name]) : '')),
  }
}
