import type { Plugin } from 'vite'

/** Puts the deployment's own values into the page head of index.html. */
export function head(): Plugin {
  let values: Record<string, string>
  return {
    name: 'head',
    configResolved({ env }) {
      values = {
        publicUrl: env.VITE_PUBLIC_URL || 'http://localhost:4173',
        iosStoreId: env.VITE_IOS_STORE_ID || '0000000000',
      }
    },
    transformIndexHtml: html => html.replace(/%(\w+)%/g, (text, name: string) => values[name] ?? text),
  }
}
