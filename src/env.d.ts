/// <reference types="vite/client" />

interface ImportMetaEnv {
  readonly [setting: `VITE_${string}`]: string | undefined
}

declare module 'virtual:catalogs' {
  /** Every key once; a locale's texts stand in the same order, 0 where the text equals its key. */
  export const keys: string[]
  export const load: Record<string, () => Promise<{ default: string }>>
}
