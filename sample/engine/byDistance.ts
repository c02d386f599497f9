import type { Call } from './call'

interface Position {
  name: string
  latitude: number
  longitude: number
}

const radians = (degrees: number) => (degrees * Math.PI) / 180

function kilometres(a: Omit<Position, 'name'>, b: Omit<Position, 'name'>) {
  const half = (from: number, to: number) => Math.sin(radians(to - from) / 2) ** 2
  const arc = half(a.latitude, b.latitude) + Math.cos(radians(a.latitude)) * Math.cos(radians(b.latitude)) * half(a.longitude, b.longitude)
  return 12_742 * Math.asin(Math.sqrt(arc))
}

/** Returns a sort key: the distance from the query's `latitude` and `longitude`, or the name if they are missing. */
export const byDistance = <R>(positionOf: (row: R) => Position | undefined) => (row: R, call: Call) => {
  const here = { latitude: Number(call.params.latitude) || 0, longitude: Number(call.params.longitude) || 0 }
  const position = positionOf(row)
  return here.latitude || here.longitude ? position && kilometres(here, position) : position?.name
}
