/*
 * Stores uploaded pictures and finds any picture by its path under /images/. An upload arrives as
 * a data URL, is decoded and kept in a map under a random path, where a later lookup finds it.
 * Other paths lead to the default user picture or to a drawing function, and an unknown one gives
 * undefined.
 */
import { randomUUID } from 'node:crypto'
import { readFileSync } from 'node:fs'
import { fail } from './engine/failure'
import { drawFace } from './drawings/face'
import { drawGoods } from './drawings/goods'
import { drawLogo } from './drawings/logo'
import { drawPair } from './drawings/pair'
import { drawScene } from './drawings/scene'

interface Picture {
  type: string
  bytes: Uint8Array<ArrayBuffer>
}

/** Pictures of the seed data, generated on request: /images/<drawing>/<arguments>.svg */
const drawings: Record<string, (...details: string[]) => string> = {
  face: drawFace,
  goods: drawGoods,
  logo: drawLogo,
  pair: drawPair,
  scene: drawScene,
}

const uploads = new Map<string, Picture>()
const types: Record<string, string> = { 'image/png': 'png', 'image/jpeg': 'jpg', 'image/webp': 'webp', 'image/gif': 'gif', 'image/svg+xml': 'svg' }

/**
 * Stores an uploaded picture (a data URL) in memory and returns its path. For a link to a stored picture, returns the path
 * of that picture.
 */
export function storePicture(value: unknown): string | null {
  const text = String(value || '')
  if (!text) return null
  // Text that isn't a data URL leaves both parts empty, so no ending is found and the link check
  // below decides.
  const [, type = '', data = ''] = /^data:([\w/+.-]+);base64,(.+)$/s.exec(text) ?? []
  const ending = types[type]
  if (ending) {
    const path = `/images/uploads/${randomUUID()}.${ending}`
    uploads.set(path, { type, bytes: new Uint8Array(Buffer.from(data, 'base64')) })
    return path
  }
  return /^(https?:\/\/[^/]+)?(\/images\/[\w./-]+)$/.exec(text)?.[2] ?? fail(422, { hr: 'Ova datoteka nije slika.', en: 'This is no picture.' })
}

export function pictureAt(path: string): Picture | undefined {
  if (uploads.has(path)) return uploads.get(path)
  if (path === '/images/user.svg') return svg(readFileSync(new URL('./files/user.svg', import.meta.url)))
  // For example, /images/face/3/7.svg calls the drawing `face` with "3" and "7".
  const [drawing = '', ...details] = path.replace(/^\/images\/|\.svg$/g, '').split('/')
  // An own key is required, so that inherited names such as `constructor` aren't called as
  // drawings.
  if (Object.hasOwn(drawings, drawing)) return svg(drawings[drawing]!(...details))
}

const svg = (source: string | Uint8Array): Picture => ({
  type: 'image/svg+xml',
  bytes: typeof source === 'string' ? new TextEncoder().encode(source) : new Uint8Array(source),
})
