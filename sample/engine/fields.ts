import { storePicture } from '../pictures'
import { type Body, idOf, idsOf } from './body'

/** Reads a field's value from a request body. undefined leaves the stored value unchanged. */
export type Field<T> = (body: Body, key: string, stored: T | undefined) => T | undefined

const whenSent = <T>(read: (value: unknown) => T | undefined): Field<T> => (body, key) => (key in body ? read(body[key]) : undefined)

const numberIn = (value: unknown) => {
  const number = typeof value === 'string' && !value.trim() ? NaN : Number(value ?? NaN)
  return Number.isFinite(number) ? number : null
}
const isOn = (value: unknown) => value === true || value === 1 || value === '1' || value === 'true'

export const text = whenSent(value => (typeof value === 'object' ? '' : String(value ?? '')))
export const textOrNull = whenSent(value => (value === null || value === '' || typeof value === 'object' ? null : String(value)))
/** 0 for everything that isn't a number. */
export const number = whenSent(value => numberIn(value) ?? 0)
/** null for everything that isn't a number, so that `required` rejects it. */
export const numberOrNull = whenSent(numberIn)
export const flag = whenSent(isOn)
/** A flag that is stored and returned as 0 or 1. */
export const bit = whenSent<0 | 1>(value => (isOn(value) ? 1 : 0))
export const dateOrNull = whenSent(value => /^\d{4}-\d{2}-\d{2}/.exec(String(value ?? ''))?.[0] ?? null)
export const ids = whenSent(idsOf)
export const asSent = <T>() => whenSent(value => value as T)

/** One of these values, sent as a string or a number. Others are ignored. */
export const oneOf = <const T extends string | number | null>(...values: T[]) =>
  whenSent<T>(value => values.find(known => String(known ?? '') === String(value ?? '')))

/** The id of a related record: `category.id` if there is one, otherwise `category_id`. */
export const recordId = (recordKey: string): Field<number | null> => (body, key) => {
  if (recordKey in body && (idOf(body[recordKey]) || !(key in body))) return idOf(body[recordKey])
  return key in body ? idOf(body[key]) : undefined
}

/**
 * A picture. A data URL in `newKey` replaces it. Otherwise, an empty value in the field itself removes it. Any other
 * value sets the picture of a new record, and changes nothing on a stored one.
 */
export const picture = (newKey = 'new_image'): Field<string | null> => (body, key, stored) => {
  if (body[newKey]) return storePicture(body[newKey])
  if (!(key in body)) return
  if (!body[key]) return null
  return stored === undefined ? storePicture(body[key]) : stored
}
