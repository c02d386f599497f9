const isRecord = (value: unknown): value is Record<string, unknown> => typeof value === 'object' && value !== null

/**
 * Replaces the parts of `after` that haven't changed with the same objects from `before`, so that components only render
 * the changed parts again. Returns `before` if nothing has changed.
 */
export function keepUnchanged<T>(before: T, after: T): T {
  if (!isRecord(before) || !isRecord(after)) return Object.is(before, after) ? before : after
  const later: Record<string, unknown> = after
  const keys = Object.keys(later)
  let same = keys.length === Object.keys(before).length
  for (const key of keys) {
    const [was, is] = [before[key], later[key]]
    if (was === is) continue
    if (isRecord(is)) later[key] = keepUnchanged(was, is)
    if (later[key] !== was) same = false
  }
  return same ? before : after
}
