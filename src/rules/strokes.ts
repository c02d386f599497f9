import type { PlayStyle } from '@/models/PlayStyleProfile'

/** The message keys of the six strokes, in the order of the stored values. */
export const strokeNames = ['servis', 'forhand', 'backend', 'osnovnaLinija', 'volej', 'slice'] as const

const budget = 300
const best = 100

export const evenStrokes = () => strokeNames.map(() => budget / strokeNames.length)

const sumOf = (values: readonly number[]) => values.reduce((sum, value) => sum + value, 0)

/** Sets the value of one stroke. Changes the others by equal amounts, so that the sum stays the same. All values stay between 0 and 100. */
export function setStroke(strokes: readonly number[], moved: number, value: number): number[] {
  const all = strokes.map((stroke, i) => (i === moved ? value : stroke))
  let excess = sumOf(all) - budget
  const hasRoom = (i: number) => i !== moved && (excess > 0 ? all[i]! > 0 : all[i]! < best)
  const adjustable = () => (Math.abs(excess) > 1e-9 ? all.flatMap((_, i) => (hasRoom(i) ? [i] : [])) : [])

  // If a stroke reaches 0 or 100, the next round divides the rest among the others.
  for (let indexes = adjustable(); indexes.length; indexes = adjustable()) {
    const share = excess / indexes.length
    for (const i of indexes) all[i] = Math.min(Math.max(all[i]! - share, 0), best)
    excess = sumOf(all) - budget
  }
  return all
}

/** The mean of each stroke over several ratings. */
export const meanStrokes = (ratings: readonly (readonly number[])[]) =>
  strokeNames.map((_, i) => (ratings.length ? sumOf(ratings.map(strokes => strokes[i] ?? 0)) / ratings.length : 0))

/** The mean type and speed of play over several ratings, as whole numbers. */
export function meanPlay(plays: readonly PlayStyle['play'][]): PlayStyle['play'] {
  const mean = (key: 'type' | 'speed') => Math.round(sumOf(plays.map(play => play[key])) / (plays.length || 1))
  return { type: mean('type'), speed: mean('speed') }
}
