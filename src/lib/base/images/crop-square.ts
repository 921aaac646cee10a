import type { Size, View } from './pan-and-zoom'

const SIDE = 800

type Square = { x: number; y: number; side: number }

/** Returns the size at which the photo just covers a square frame. */
export function coverSquare(photo: Size, frame: number): Size {
  const shorter = Math.min(photo.width, photo.height)
  if (!shorter) return { width: frame, height: frame }
  return { width: (photo.width / shorter) * frame, height: (photo.height / shorter) * frame }
}

/** Returns the part of the photo that a square frame shows, in pixels of the photo. */
export function findFramedSquare(photo: Size, frame: number, view: View): Square {
  const pixels = Math.min(photo.width, photo.height) / frame / view.scale
  const side = frame * pixels
  const x = Math.max(0, photo.width / 2 - view.x * pixels - side / 2)
  const y = Math.max(0, photo.height / 2 - view.y * pixels - side / 2)
  return { x, y, side: Math.min(side, photo.width - x, photo.height - y) }
}

/** Returns this square of the photo as a picture of 800 × 800 pixels. */
export async function cropSquare(src: string, { x, y, side }: Square): Promise<Blob> {
  const photo = await loadImage(src)
  const canvas = document.createElement('canvas')
  canvas.width = SIDE
  canvas.height = SIDE
  const context = canvas.getContext('2d')
  if (context) {
    // The background of photos with transparent parts.
    context.fillStyle = '#0a0a0a'
    context.fillRect(0, 0, SIDE, SIDE)
    context.imageSmoothingQuality = 'high'
    context.drawImage(photo, x, y, side, side, 0, 0, SIDE, SIDE)
  }
  const blob = context && (await new Promise<Blob | null>((done) => canvas.toBlob(done, 'image/jpeg', 0.85)))
  if (!blob) throw new Error('Could not generate thumbnail')
  return blob
}

function loadImage(src: string): Promise<HTMLImageElement> {
  return new Promise((resolve, reject) => {
    const image = new Image()
    image.crossOrigin = 'anonymous'
    image.onload = () => resolve(image)
    image.onerror = () => reject(new Error('Image load failed'))
    image.src = src
  })
}
