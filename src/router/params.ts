import type { RouteLocationNormalized } from 'vue-router'

const isNumber = (text: string) => /^\d+$/.test(text)

function isDay(text: string) {
  const day = new Date(`${text}T00:00Z`)
  return !Number.isNaN(day.getTime()) && day.toISOString().startsWith(text)
}

const checks: Record<string, (text: string) => boolean> = { id: isNumber, player: isNumber, order_id: isNumber, date: isDay }

/** Whether the ids in an address are numbers and its dates exist. /messages/abc is an unknown address. */
export const hasValidParams = ({ params }: Pick<RouteLocationNormalized, 'params'>) =>
  Object.entries(params).every(([name, value]) => !value || (checks[name]?.(String(value)) ?? true))
