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

/** What the sample world shows is drawn when asked for: /images/<drawing>/<what it depends on>.svg */
const drawings: Record<string, (...details: string[]) => string> = {
  face: drawFace,
  goods: drawGoods,
  logo: drawLogo,
  pair: drawPair,
  scene: drawScene,
}

const uploads = new Map<string, Picture>()
const types: Record<string, string> = { 'image/png': 'png', 'image/jpeg': 'jpg', 'image/webp': 'webp', 'image/gif': 'gif', 'image/svg+xml': 'svg' }

/** Keeps a data URL until the service ends and answers its path; a link to a picture of this service stays. */
export function storePicture(value: unknown): string | null {
  const text = String(value || '')
  if (!text) return null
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
  const [drawing = '', ...details] = path.replace(/^\/images\/|\.svg$/g, '').split('/')
  if (Object.hasOwn(drawings, drawing)) return svg(drawings[drawing]!(...details))
}

const svg = (source: string | Uint8Array): Picture => ({
  type: 'image/svg+xml',
  bytes: typeof source === 'string' ? new TextEncoder().encode(source) : new Uint8Array(source),
})
