import { computed, reactive, shallowRef, toRaw, watch, type Ref, type ShallowRef } from 'vue'
import { guardLeaving } from './unsavedInput'
import { useRecord, type RecordState } from './useRecord'
import { useSave, type SaveOptions } from './useSave'
import type { BaseModel } from '@/models/BaseModel'

type Fields = Record<string, unknown>

const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other)
const plain = (record: object): Fields => JSON.parse(JSON.stringify(record))

/** Whether a value is a group of fields, such as a club's links. A record or a list counts as a single value. */
const isGroup = (value: unknown): value is Fields => typeof value === 'object' && value !== null && !Array.isArray(value) && !('id' in value)

/** Copies `record`, and applies to the copy the fields that differ between `before` and `after`. */
function withChanges<T extends object>(record: T, before: Fields, after: Fields): T {
  const copy = Object.create(Object.getPrototypeOf(record), Object.getOwnPropertyDescriptors(record)) as Fields
  for (const key of Object.keys(after)) {
    const [current, was, now] = [copy[key], before[key], after[key]]
    if (isSame(was, now)) continue
    copy[key] = isGroup(current) && isGroup(was) && isGroup(now) ? withChanges(current, was, now) : now
  }
  return copy as T
}

/** Loads a record again, changes these fields and saves it, so that colleagues' changes to other fields stay. */
export const changeStored = async <T extends BaseModel>(find: () => Promise<T>, changes: Partial<T>) =>
  Object.assign(await find(), changes).save()

interface Draft<T> {
  isChanged: Readonly<Ref<boolean>>
  busy: Readonly<Ref<boolean>>
  /** Saves the draft. Input typed during the save stays unsaved. `store` replaces the record's own `save()`. */
  save: (options?: SaveOptions, store?: (record: T) => Promise<unknown>) => Promise<boolean>
  /** Treats the current input as saved, so that leaving doesn't ask. For Cancel buttons and deleted records. */
  markSaved: () => void
}

/**
 * Holds the input of a form. `useDraft(record)` creates a record. `useDraft(find)` edits a stored one: `draft` is
 * undefined until it has loaded. Asks before the user leaves with unsaved input.
 *
 * Saving a stored record loads it again and applies only the fields that this form has changed: colleagues' changes
 * stay. Afterwards the form shows the stored record, unless `next` does something else.
 */
export function useDraft<T extends object>(find: () => Promise<T>): Draft<T> & { loaded: RecordState<T>; draft: ShallowRef<T | undefined> }
export function useDraft<T extends object>(record: T): Draft<T> & { draft: ShallowRef<T> }
export function useDraft<T extends object>(source: T | (() => Promise<T>)) {
  const find = typeof source === 'function' ? source as () => Promise<T> : undefined
  const loaded = useRecord(() => (find ? 'record' : undefined), () => find!())
  const draft = shallowRef<T | undefined>(find ? undefined : reactive(source) as T)
  /** The draft as last loaded or saved. */
  const saved = shallowRef<Fields>(draft.value ? plain(draft.value) : {})
  const isChanged = computed(() => Object.entries(draft.value ?? {}).some(([key, value]) => !isSame(value, saved.value[key])))
  guardLeaving(() => isChanged.value)
  const markSaved = () => void (saved.value = plain(draft.value ?? {}))

  watch(() => loaded.record, record => {
    if (!record) return
    // Reloading keeps the user's input.
    const current = withChanges(record, saved.value, toRaw(draft.value ?? {}) as Fields)
    if (draft.value) Object.assign(draft.value, current)
    else draft.value = reactive(current) as T
    saved.value = plain(record)
  })

  const { busy, save: runSave } = useSave()

  const save: Draft<T>['save'] = (options = {}, store = record => (record as unknown as BaseModel).save()) => {
    let sent: Fields
    return runSave(async () => {
      const stored = await find?.()
      sent = plain(draft.value!)
      await store(withChanges(stored ?? draft.value!, saved.value, toRaw(draft.value!) as Fields))
    }, { ...options, next: () => {
      saved.value = sent
      const { next = loaded.reload } = options
      return typeof next === 'function' ? next() : next
    } })
  }

  return { loaded, draft, isChanged, busy, save, markSaved }
}
