import type { Call } from './call'
import { dayOf } from '../clock'

/** Turns a filter's value into a test for rows. An empty value never gets here. */
export type Filter<R> = (value: string, call: Call) => (row: R) => boolean

type Value = string | number | boolean | null | undefined

const lowerCase = (text: string) => text.toLocaleLowerCase('hr')

/** The text stands anywhere in the field. */
export const contains = <R>(field: (row: R) => string): Filter<R> => value => row => lowerCase(field(row)).includes(lowerCase(value))

/** The field, or one of its values, is among those asked for. */
export const anyOf = <R>(field: (row: R) => Value | readonly Value[]): Filter<R> => value => {
  const values = new Set(value.split(','))
  return row => [field(row)].flat().some(item => values.has(String(item)))
}

/** Rows for which it holds; "false" restricts nothing. */
export const onlyIf = <R>(test: (row: R, call: Call) => boolean): Filter<R> => (value, call) =>
  value === 'true' || value === '1' ? row => test(row, call) : () => true

/** A number between two, both included. */
export const between = <R>(field: (row: R) => number | null): Filter<R> => value => {
  const [low, high] = value.split(',').map(Number)
  return row => {
    const number = field(row)
    return number !== null && number >= (low || 0) && number <= (high || Infinity)
  }
}

/** Made on one of the clubs' days from the first up to the second, which no longer counts. */
export const createdBetween = (value: string) => {
  const [first = '', last = ''] = value.split(',')
  return ({ created_at }: { created_at: string }) => {
    const day = dayOf(created_at)
    return day >= first && (!last || day < last)
  }
}
