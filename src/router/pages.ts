import type { Component } from 'vue'

type Load = () => Promise<{ default: Component }>

/** pages/cup/[id]/edit.vue answers /cup/:id/edit; [[name]] may be left out. */
const files = import.meta.glob<{ default: Component }>(['../pages/**/*.vue'])

const segmentsOf = (file: string) =>
  file.slice('../pages/'.length, -'.vue'.length).split('/').filter((segment, i, all) => !(segment === 'index' && i === all.length - 1))

export interface PageRoute {
  /** The address in Croatian; other locales put "/<code>" in front. */
  path: string
  /** "cup-id-edit"; the route's name adds "___<code>". */
  name: string
  load: Load
}

export const pages: PageRoute[] = Object.entries(files).map(([file, load]) => {
  const segments = segmentsOf(file)
  return {
    path: `/${segments.map(segment => segment.replace(/^\[\[(.+)\]\]$/, ':$1?').replace(/^\[(.+)\]$/, ':$1')).join('/')}`,
    name: segments.map(segment => segment.replace(/[[\]]/g, '')).join('-') || 'index',
    load,
  }
})
