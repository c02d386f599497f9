import { settings } from '@/app/settings'

/** The `srcset` of a stored picture, for a box of this size at pixel ratios 1, 2 and 3; "": the picture is on another server. */
export function resizedCopies(src: string | null | undefined, [width, height]: readonly [number, number]) {
  const { apiHost, imageResizeHost, serviceDomain } = settings
  if (!src || !imageResizeHost || !(src.includes(serviceDomain) || src.startsWith(apiHost))) return ''
  const copy = (ratio: number) => `https://${imageResizeHost}/0/resize:auto:${width}:${height}:1:sm/dpr:${ratio}/plain/${src}@webp`
  return `${copy(1)}, ${copy(2)} 2x, ${copy(3)} 3x`
}

/** The `srcset` of the application's own header pictures, for phones and desktops; "" for pictures of clubs. */
export function headerCopies(src: string) {
  const [, name] = /^\/([\w-]+)\.jpg$/.exec(src) ?? []
  return name ? [800, 1600].map(width => `/headers/${name}-${width}.webp ${width}w`).join(', ') : ''
}

/** The back end returns this picture for records without one. */
const defaultAvatar = `${settings.apiHost}/images/user.svg`

const isDefaultAvatar = (src: string | null | undefined) => src === defaultAvatar

interface Pictured {
  image: string | null
  players?: readonly { image: string | null }[]
}

/** The pictures to show for a user or a team. A team without a picture shows those of its first two players. */
export function facesOf({ image, players = [] }: Pictured): string[] {
  const faces = image && !isDefaultAvatar(image) ? [image] : players.slice(0, 2).map(player => player.image || defaultAvatar)
  return faces.length ? faces : [defaultAvatar]
}
