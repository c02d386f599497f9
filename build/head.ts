import type { Plugin } from 'vite'

/** Puts the deployment's own values into the page head of index.html. */
export function head(): Plugin {
  let values: Record<string, string | undefined>
  return {
    name: 'head',
    configResolved({ env }) {
      values = { publicUrl: env.VITE_PUBLIC_URL, iosStoreId: env.VITE_IOS_STORE_ID }
    },
    transformIndexHtml: html => html.replace(/%(\w+)%/g, (text, name: string) => (name in values ? values[name] ?? '' : text)),
  }
}
