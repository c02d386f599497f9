import { toast } from './toast'

/** Types that are sent unchanged. Not all browsers show others, such as HEIC, and SVG may contain scripts. */
const sendable = ['image/jpeg', 'image/png', 'image/gif', 'image/webp']
/** Bytes. */
const largestFile = 5_000_000
/** Pixels. */
const longestSide = 2048

const dataUrl = (file: File) => new Promise<string>((resolve, reject) => {
  const reader = new FileReader()
  reader.onload = () => resolve(reader.result as string)
  reader.onerror = reject
  reader.readAsDataURL(file)
})

/** Converts a picture to JPEG. Transparent parts become white. */
function redraw(image: HTMLImageElement) {
  const { naturalWidth, naturalHeight } = image
  const scale = Math.min(1, longestSide / Math.max(naturalWidth, naturalHeight))
  const canvas = Object.assign(document.createElement('canvas'), { width: naturalWidth * scale, height: naturalHeight * scale })
  const context = canvas.getContext('2d')!
  context.fillStyle = '#fff'
  context.fillRect(0, 0, canvas.width, canvas.height)
  context.drawImage(image, 0, 0, canvas.width, canvas.height)
  return canvas.toDataURL('image/jpeg', 0.85)
}

/**
 * Reads a picture as a data URL, scaled down if it is too large. Shows an error and returns undefined for other files.
 */
export async function readPicture(file: File) {
  const image = new Image()
  image.src = URL.createObjectURL(file)
  try {
    await image.decode()
    return sendable.includes(file.type) && file.size <= largestFile ? await dataUrl(file) : redraw(image)
  } catch {
    toast.danger('odabranaDatotekaNijeSlika')
  } finally {
    URL.revokeObjectURL(image.src)
  }
}
