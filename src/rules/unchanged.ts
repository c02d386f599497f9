const isRecord = (value: unknown): value is Record<string, unknown> => typeof value === 'object' && value !== null

/**
 * Puts the parts of the earlier data that are the same into the later, so that whoever draws them sees by
 * identity what has changed. Answers the earlier data when nothing has.
 */
export function keepUnchanged<T>(before: T, after: T): T {
  if (Object.is(before, after)) return before
  if (!isRecord(before) || !isRecord(after)) return after
  const keys = Object.keys(after)
  let same = keys.length === Object.keys(before).length
  for (const key of keys) {
    const kept = keepUnchanged(before[key], after[key])
    if (kept !== before[key] || !(key in before)) same = false
    ;(after as Record<string, unknown>)[key] = kept
  }
  return same ? before : after
}
