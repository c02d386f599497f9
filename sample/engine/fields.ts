import { storePicture } from '../pictures'
import { type Body, idOf, idsOf } from './body'

/** Reads one field of a record from a body; undefined leaves it as it is. */
export type Field<T> = (body: Body, key: string, stored: T | undefined) => T | undefined

const whenSent = <T>(read: (value: unknown) => T | undefined): Field<T> => (body, key) => (key in body ? read(body[key]) : undefined)

const numberIn = (value: unknown) => {
  const number = typeof value === 'string' && !value.trim() ? NaN : Number(value ?? NaN)
  return Number.isFinite(number) ? number : null
}
const isOn = (value: unknown) => value === true || value === 1 || value === '1' || value === 'true'

export const text = whenSent(value => (typeof value === 'object' ? '' : String(value ?? '')))
export const textOrNull = whenSent(value => (value === null || value === '' || typeof value === 'object' ? null : String(value)))
/** Anything that is no number counts as 0. */
export const number = whenSent(value => numberIn(value) ?? 0)
/** Anything that is no number counts as none, which `required` refuses. */
export const numberOrNull = whenSent(numberIn)
export const flag = whenSent(isOn)
/** A flag that screens compare with the number 1. */
export const bit = whenSent<0 | 1>(value => (isOn(value) ? 1 : 0))
export const dateOrNull = whenSent(value => /^\d{4}-\d{2}-\d{2}/.exec(String(value ?? ''))?.[0] ?? null)
export const ids = whenSent(idsOf)
/** Kept exactly as sent. */
export const asSent = <T>() => whenSent(value => value as T)

/** One of these values, as text or number; any other is ignored. */
export const oneOf = <const T extends string | number | null>(...values: T[]) =>
  whenSent<T>(value => values.find(known => String(known ?? '') === String(value ?? '')))

/** The id of a record that travels under its own key, or else as the bare id: `category` beside `category_id`. */
export const recordId = (recordKey: string): Field<number | null> => (body, key) => {
  if (recordKey in body && (idOf(body[recordKey]) || !(key in body))) return idOf(body[recordKey])
  return key in body ? idOf(body[key]) : undefined
}

/** A picture: a new one (a data URL) under its own key wins, an emptied field removes it, a link sent back keeps it. */
export const picture = (newKey = 'new_image'): Field<string | null> => (body, key, stored) => {
  if (body[newKey]) return storePicture(body[newKey])
  if (!(key in body)) return
  if (!body[key]) return null
  return stored === undefined ? storePicture(body[key]) : stored
}
