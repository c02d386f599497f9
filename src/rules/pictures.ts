import { settings } from '@/app/settings'

/** Copies of a stored picture at one, two and three times the box that shows it; "" for pictures kept elsewhere. */
export function resizedCopies(src: string | null | undefined, [width, height]: readonly [number, number]) {
  const { imageResizeHost, serviceDomain } = settings
  if (!src || !imageResizeHost || !src.includes(serviceDomain)) return ''
  const copy = (ratio: number) => `https://${imageResizeHost}/0/resize:auto:${width}:${height}:1:sm/dpr:${ratio}/plain/${src}@webp`
  return `${copy(1)}, ${copy(2)} 2x, ${copy(3)} 3x`
}

/** The picture of records that have none of their own. */
export const isDefaultAvatar = (src: string | null | undefined) => src === `${settings.apiHost}/images/user.svg`
