import { settings } from '@/app/settings'

/** Copies of a stored picture at one, two and three times the box that shows it; "" for pictures kept elsewhere. */
export function resizedCopies(src: string | null | undefined, [width, height]: readonly [number, number]) {
  const { apiHost, imageResizeHost, serviceDomain } = settings
  if (!src || !imageResizeHost || !(src.includes(serviceDomain) || src.startsWith(apiHost))) return ''
  const copy = (ratio: number) => `https://${imageResizeHost}/0/resize:auto:${width}:${height}:1:sm/dpr:${ratio}/plain/${src}@webp`
  return `${copy(1)}, ${copy(2)} 2x, ${copy(3)} 3x`
}

/** The application's own header pictures, packed at the widths of phones and desktops; "" for those of clubs. */
export function headerCopies(src: string) {
  const [, name] = /^\/([\w-]+)\.jpg$/.exec(src) ?? []
  return name ? [800, 1600].map(width => `/headers/${name}-${width}.webp ${width}w`).join(', ') : ''
}

/** The picture of records that have none of their own. */
const defaultAvatar = `${settings.apiHost}/images/user.svg`

const isDefaultAvatar = (src: string | null | undefined) => src === defaultAvatar

interface Pictured {
  image: string | null
  players?: readonly { image: string | null }[]
}

/** What stands for a person or a team: the own picture, or for a team without one those of its first two players. */
export function facesOf({ image, players = [] }: Pictured): string[] {
  const faces = image && !isDefaultAvatar(image) ? [image] : players.slice(0, 2).map(player => player.image || defaultAvatar)
  return faces.length ? faces : [defaultAvatar]
}
