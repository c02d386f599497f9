import type { Component } from 'vue'

type Load = () => Promise<{ default: Component }>

export interface PageRoute {
  /** The address in Croatian; other locales put "/<code>" in front. */
  path: string
  /** "cup-id-edit" */
  name: string
  load: Load
}

/** The route of a file: pages/cup/[id]/edit.vue has the address /cup/:id/edit. A segment [[name]] is optional. */
export function pageAt(file: string, load: Load): PageRoute {
  const segments = file.slice('../pages/'.length, -'.vue'.length).split('/')
  if (segments.at(-1) === 'index') segments.pop()
  return {
    path: `/${segments.map(segment => segment.replace(/^\[\[(.+)\]\]$/, ':$1?').replace(/^\[(.+)\]$/, ':$1')).join('/')}`,
    name: segments.map(segment => segment.replace(/[[\]]/g, '')).join('-') || 'index',
    load,
  }
}

const files = import.meta.glob<{ default: Component }>('../pages/**/*.vue')

export const pages = Object.entries(files).map(([file, load]) => pageAt(file, load))
