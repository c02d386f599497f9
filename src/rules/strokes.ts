import type { PlayStyle } from '@/models/PlayStyleProfile'

/** The six strokes in their order, as message keys. */
export const strokeNames = ['servis', 'forhand', 'backend', 'osnovnaLinija', 'volej', 'slice'] as const

const budget = 300
const best = 100

export const evenStrokes = () => strokeNames.map(() => budget / strokeNames.length)

const sumOf = (values: readonly number[]) => values.reduce((sum, value) => sum + value, 0)

/** Sets one stroke. The others give or take evenly, so that all share their budget; none leaves 0 to 100. */
export function setStroke(strokes: readonly number[], moved: number, value: number): number[] {
  const all = strokes.map((stroke, i) => (i === moved ? value : stroke))
  let excess = sumOf(all) - budget
  const hasRoom = (i: number) => i !== moved && (excess > 0 ? all[i]! > 0 : all[i]! < best)
  const open = () => (Math.abs(excess) > 1e-9 ? all.flatMap((_, i) => (hasRoom(i) ? [i] : [])) : [])

  // A stroke that has reached 0 or 100 leaves its share to those with room left.
  for (let places = open(); places.length; places = open()) {
    const share = excess / places.length
    for (const i of places) all[i] = Math.min(Math.max(all[i]! - share, 0), best)
    excess = sumOf(all) - budget
  }
  return all
}

/** The mean of each stroke over several ratings. */
export const meanStrokes = (ratings: readonly (readonly number[])[]) =>
  strokeNames.map((_, i) => (ratings.length ? sumOf(ratings.map(strokes => strokes[i] ?? 0)) / ratings.length : 0))

/** The means of how somebody plays, as whole numbers. */
export function meanPlay(plays: readonly PlayStyle['play'][]): PlayStyle['play'] {
  const mean = (key: 'type' | 'speed') => Math.round(sumOf(plays.map(play => play[key])) / (plays.length || 1))
  return { type: mean('type'), speed: mean('speed') }
}
