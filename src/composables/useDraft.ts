import { computed, reactive, shallowRef, toRaw, watch, type Ref, type ShallowRef } from 'vue'
import { guardLeaving } from './unsavedInput'
import { useRecord, type RecordState } from './useRecord'
import { useSave, type SaveOptions } from './useSave'
import type { BaseModel } from '@/models/BaseModel'

type Fields = Record<string, unknown>

const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other)
const plain = (record: object): Fields => JSON.parse(JSON.stringify(record))

/** Fields that belong together, such as a club's links. A record or a list among the fields is one value. */
const isGroup = (value: unknown): value is Fields => typeof value === 'object' && value !== null && !Array.isArray(value) && !('id' in value)

/** A copy of `record` with what has changed from `before` to `after`. */
function withChanges<T extends object>(record: T, before: Fields, after: Fields): T {
  const copy = Object.create(Object.getPrototypeOf(record), Object.getOwnPropertyDescriptors(record)) as Fields
  for (const key of Object.keys(after)) {
    const [is, was, now] = [copy[key], before[key], after[key]]
    if (!isSame(was, now)) copy[key] = isGroup(is) && isGroup(was) && isGroup(now) ? withChanges(is, was, now) : now
  }
  return copy as T
}

/** Changes a stored record as it stands now: what a colleague changed since the screen was drawn stays. */
export const changeStored = async <T extends BaseModel>(find: () => Promise<T>, changes: Partial<T>) => Object.assign(await find(), changes).save()

interface Draft<T> {
  isChanged: Readonly<Ref<boolean>>
  busy: Readonly<Ref<boolean>>
  /** Saves what stands in the draft; what is typed meanwhile stays unsaved. `store` is for a record that isn't saved by itself. */
  save: (options?: SaveOptions, store?: (record: T) => Promise<unknown>) => Promise<boolean>
  /** Nothing is left to be saved, as after the record was deleted. */
  markSaved: () => void
}

/**
 * What a form changes. `useDraft(record)` is for a new one, `useDraft(find)` for a stored one, whose `draft` is
 * there once it is loaded. Leaving asks while something is unsaved. A stored record is saved as it stands
 * by then, with what this form has changed; without another `next` the form shows it as it is stored.
 */
export function useDraft<T extends object>(find: () => Promise<T>): Draft<T> & { loaded: RecordState<T>; draft: ShallowRef<T | undefined> }
export function useDraft<T extends object>(record: T): Draft<T> & { draft: ShallowRef<T> }
export function useDraft<T extends object>(source: T | (() => Promise<T>)) {
  const find = typeof source === 'function' ? source as () => Promise<T> : undefined
  const loaded = useRecord(() => (find ? 'record' : undefined), () => find!())
  const draft = shallowRef<T | undefined>(find ? undefined : reactive(source) as T)
  /** The draft as it was loaded or saved last. */
  const kept = shallowRef<Fields>(draft.value ? plain(draft.value) : {})
  const isChanged = computed(() => Object.entries(draft.value ?? {}).some(([key, value]) => !isSame(value, kept.value[key])))
  guardLeaving(() => isChanged.value)
  const markSaved = () => void (kept.value = plain(draft.value ?? {}))

  watch(() => loaded.record, record => {
    if (!record) return
    // A later answer takes no typed text away.
    const current = withChanges(record, kept.value, toRaw(draft.value ?? {}) as Fields)
    if (draft.value) Object.assign(draft.value, current)
    else draft.value = reactive(current) as T
    kept.value = plain(record)
  })

  const { busy, save: saveOnce } = useSave()

  const save: Draft<T>['save'] = (options = {}, store = record => (record as unknown as BaseModel).save()) => {
    let sent: Fields
    return saveOnce(async () => {
      const stored = await find?.()
      sent = plain(draft.value!)
      await store(withChanges(stored ?? draft.value!, kept.value, toRaw(draft.value!) as Fields))
    }, { ...options, next: () => {
      kept.value = sent
      const { next = loaded.reload } = options
      return typeof next === 'function' ? next() : next
    } })
  }

  return { loaded, draft, isChanged, busy, save, markSaved }
}
