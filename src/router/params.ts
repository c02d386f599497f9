import type { RouteLocationNormalized } from 'vue-router'

const isNumber = (text: string) => /^\d+$/.test(text)

function isDay(text: string) {
  const day = new Date(`${text}T00:00Z`)
  return !Number.isNaN(day.getTime()) && day.toISOString().startsWith(text)
}

const checks: Record<string, (text: string) => boolean> = { id: isNumber, player: isNumber, order_id: isNumber, date: isDay }

/** Whether there can be what an address names: /messages/abc and a 99th of a month lead to nothing. */
export const canExist = ({ params }: Pick<RouteLocationNormalized, 'params'>) =>
  Object.entries(params).every(([name, value]) => !value || (checks[name]?.(String(value)) ?? true))
