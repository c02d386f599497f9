import type { Call } from './call'
import { dayOf } from '../clock'

/** Returns a test for rows from the filter's value, which is never empty. */
export type Filter<R> = (value: string, call: Call) => (row: R) => boolean

type Value = string | number | boolean | null | undefined

/** The text in lower case, without accents. */
const comparable = (text: string) => text.toLowerCase().normalize('NFD').replace(/\p{M}/gu, '').replaceAll('đ', 'd')

/** Rows whose field contains the text, in upper or lower case, with or without accents. */
export const contains = <R>(field: (row: R) => string): Filter<R> => value => {
  const part = comparable(value)
  return row => comparable(field(row)).includes(part)
}

/** Rows whose name, or one of whose names, contains each word of the text in any order: "Kos Ana" finds "Ana Marija Kos". */
export const containsName = <R>(names: (row: R) => string | string[]): Filter<R> => value => {
  const words = comparable(value).split(/\s+/)
  return row => [names(row)].flat().map(comparable).some(name => words.every(word => name.includes(word)))
}

/** Rows whose field, or one of its values, is in the comma-separated list. */
export const anyOf = <R>(field: (row: R) => Value | readonly Value[]): Filter<R> => value => {
  const values = new Set(value.split(','))
  return row => [field(row)].flat().some(item => values.has(String(item)))
}

/** "true" or "1": only rows that pass the test. Other values return all rows. */
export const onlyIf = <R>(test: (row: R, call: Call) => boolean): Filter<R> => (value, call) =>
  value === 'true' || value === '1' ? row => test(row, call) : () => true

/** Rows whose number is in the range "low,high", both included. */
export const between = <R>(field: (row: R) => number | null): Filter<R> => value => {
  const [low, high] = value.split(',').map(Number)
  return row => {
    const number = field(row)
    return number !== null && number >= (low || 0) && number <= (high || Infinity)
  }
}

/** Rows created in the range "first day,last day", without the last day. Days are in the clubs' time zone. */
export const createdBetween = (value: string) => {
  const [first = '', last = ''] = value.split(',')
  return ({ created_at }: { created_at: string }) => {
    const day = dayOf(created_at)
    return day >= first && (!last || day < last)
  }
}
