type CompressOptions = {
  /** The longest side of the result, in pixels. */
  maxDim?: number
  /** 0 to 1. */
  quality?: number
  mimeType?: 'image/jpeg' | 'image/webp'
}

const SMALL_FILE = 150 * 1024

/** Animations and drawings would lose what makes them so. */
const KEPT_TYPES = ['image/gif', 'image/svg+xml']

/**
 * Shrinks a photo before it is uploaded. Never fails: whatever goes wrong, and whenever nothing is won, the
 * file itself comes back.
 */
export async function compressImage(
  file: File,
  { maxDim = 2200, quality = 0.92, mimeType = 'image/jpeg' }: CompressOptions = {},
): Promise<File> {
  if (!file.type.startsWith('image/') || KEPT_TYPES.includes(file.type) || file.size < SMALL_FILE) return file
  try {
    const canvas = await drawScaled(file, maxDim)
    const encoded = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, mimeType, quality))
    // A browser that can't write WebP answers with a PNG.
    if (!encoded || encoded.type !== mimeType || encoded.size >= file.size) return file

    const name = file.name.replace(/\.[^.]*$/, '') + (mimeType === 'image/webp' ? '.webp' : '.jpg')
    return new File([encoded], name, { type: mimeType, lastModified: Date.now() })
  } catch {
    return file
  }
}

async function drawScaled(file: File, maxDim: number): Promise<HTMLCanvasElement> {
  const bitmap = await createImageBitmap(file)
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
