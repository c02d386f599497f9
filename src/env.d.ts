/// <reference types="vite/client" />

interface ImportMetaEnv {
  readonly [setting: `VITE_${string}`]: string | undefined
}

type RootCallback = (root: import('vue').ComponentPublicInstance) => void

interface Window {
  /** The application's root view, once it stands. */
  $velmora?: import('vue').ComponentPublicInstance
  onVelmoraReady?: (callback: RootCallback) => void
  onVelmoraReadyCbs?: RootCallback[]
  /** Called after all others. */
  _onVelmoraLoaded?: RootCallback
}

declare module 'virtual:catalogs' {
  /** Every key once; a locale's texts stand in the same order, 0 where the text equals its key. */
  export const keys: string[]
  export const load: Record<string, () => Promise<{ default: string }>>
}
