/** The filters of the list by message key. Each shows the competitions with one status, and has a fragment in the address. */
export const filters = {
  otvorene: { status: '3', fragment: '#0' },
  aktivne: { status: '4', fragment: '#4' },
  završene: { status: '5', fragment: '#5' },
} as const

export type Filter = keyof typeof filters

export const fragmentOf = (filter: Filter) => filters[filter].fragment

/** The tab and the filter for a fragment. "#0", "#4" and "#5" are filters; any other number opens the user's own leagues. */
export function viewOf(fragment: string): { tab: 'club' | 'mine'; filter: Filter } {
  const filter = (Object.keys(filters) as Filter[]).find(name => filters[name].fragment === fragment)
  const number = /^#\d+$/.test(fragment) ? Number(fragment.slice(1)) : 0
  return { tab: filter || !number ? 'club' : 'mine', filter: filter ?? 'otvorene' }
}
