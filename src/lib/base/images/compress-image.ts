import { isPhoto, photoExtension, unreadablePhotoError } from './photo-types'
import { stripGif } from './strip-gif'
import { stripPng } from './strip-png'

type CompressOptions = {
  /** The longest side of the result, in pixels. */
  maxDim?: number
  /** 0 to 1. */
  quality?: number
  /** The type to which a large photo is converted, if that makes it smaller. */
  mimeType?: string
}

const SMALL_FILE = 150 * 1024

/**
 * Re-encodes a photo before its upload, and shrinks a large one. A camera's file also contains the location,
 * which everybody who can see the photo could read. The new file contains only the picture, upright.
 *
 * Throws for a file that the browser can't open. Files that aren't photos are returned as they are, since
 * every bucket for photos rejects them.
 */
export async function compressImage(
  file: File,
  { maxDim = 2200, quality = 0.92, mimeType = 'image/jpeg' }: CompressOptions = {},
): Promise<File> {
  if (!isPhoto(file)) return file
  // Re-encoding would stop an animation.
  const animation = file.type === 'image/gif' && stripGif(await file.arrayBuffer())
  if (animation) return nameLike(file, animation)

  const canvas = await drawScaled(file, maxDim)
  const shrunk = await encode(canvas, mimeType, quality)
  if (file.size >= SMALL_FILE && shrunk.size < file.size) return nameLike(file, shrunk)
  const alike = await encode(canvas, file.type, quality)
  // Browsers encode PNGs in full colour, which can make them larger than a bucket accepts.
  const original = file.type === 'image/png' && alike.size > file.size && stripPng(await file.arrayBuffer())
  if (original) return nameLike(file, original)
  // A browser that can't encode a type returns a PNG, which would be many times as large.
  return nameLike(file, alike.type === file.type ? alike : shrunk)
}

/** Opens a photo as `compressImage` will, and throws if that fails. */
export async function checkPhotoOpens(file: File): Promise<void> {
  const bitmap = await openPhoto(file)
  bitmap.close()
}

async function openPhoto(file: File): Promise<ImageBitmap> {
  try {
    return await createImageBitmap(file)
  } catch (cause) {
    throw new Error(unreadablePhotoError(file), { cause })
  }
}

async function drawScaled(file: File, maxDim: number): Promise<HTMLCanvasElement> {
  const bitmap = await openPhoto(file)
  try {
    const scale = Math.min(1, maxDim / Math.max(bitmap.width, bitmap.height))
    const canvas = document.createElement('canvas')
    canvas.width = Math.round(bitmap.width * scale)
    canvas.height = Math.round(bitmap.height * scale)

    const context = canvas.getContext('2d')
    if (!context) throw new Error('This browser has no 2D canvas')
    context.imageSmoothingEnabled = true
    context.imageSmoothingQuality = 'high'
    context.drawImage(bitmap, 0, 0, canvas.width, canvas.height)
    return canvas
  } finally {
    bitmap.close()
  }
}

async function encode(canvas: HTMLCanvasElement, type: string, quality: number): Promise<Blob> {
  const blob = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, type, quality))
  if (!blob) throw new Error('This browser could not prepare the photo. Please try a smaller one.')
  return blob
}

function nameLike(file: File, picture: Blob): File {
  const name = `${file.name.replace(/\.[^.]*$/, '')}.${photoExtension(picture)}`
  return new File([picture], name, { type: picture.type })
}
