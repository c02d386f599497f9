/** The six strokes in their order; the names are the same in every language. */
export const strokeNames = ['Servis', 'Forhand', 'Backend', 'Osnovna linija', 'Volej', 'Slice'] as const

const budget = 300
const best = 100

export const evenStrokes = () => strokeNames.map(() => budget / strokeNames.length)

/** Sets one stroke. The others give or take evenly, so that all share their budget; none leaves 0 to 100. */
export function setStroke(strokes: readonly number[], moved: number, value: number): number[] {
  const all = strokes.map((stroke, i) => (i === moved ? value : stroke))
  const excess = all.reduce((sum, stroke) => sum + stroke, 0) - budget
  const others = all.flatMap((_, i) => (i === moved ? [] : [i]))

  let missing = 0
  const take = (places: number[], amount: number) => {
    missing = 0
    for (const i of places) {
      const left = all[i]! - amount
      missing += Math.max(-left, 0)
      all[i] = Math.min(Math.max(left, 0), best)
    }
  }
  take(others, excess / others.length)
  // What one could not give, those give that have something left.
  for (let rest = others.filter(i => all[i]! > 0); missing > 1e-9 && rest.length; rest = others.filter(i => all[i]! > 0)) take(rest, missing / rest.length)
  return all
}
