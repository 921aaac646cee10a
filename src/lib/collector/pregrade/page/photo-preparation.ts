/*
 * Turns a photo file into a smaller JPEG data URL, and crops such a URL to a box. A file is first
 * read, decoded and checked for blankness, and errors in these steps reach the caller. An error in
 * the later drawing or encoding falls back to the URL that was read. Both paths draw on a canvas
 * from `openSurface` and encode it through `canvasToJpegDataUrl`.
 */
import { messageOf } from '@/lib/base/message-of'
import type { PhotoBox } from '../borders/spaces'

// Photos are drawn from an image element, which applies their EXIF rotation just as in the preview. Errors
// are codes, which `friendlyPregradeErrorMessage` turns into messages.

const SAMPLE_SIZE = 24
/**
 * Alpha on a scale of 0 to 255. A photo counts as blank if no sampled pixel is above this.
 */
const FAINTEST_VISIBLE = 8
const LEAST_CONTRAST = 6
const CROP_QUALITY = 0.92

/** Shrinks a photo and encodes it as JPEG. A valid photo that can't be shrunk is returned unchanged. */
export async function fileToCompressedDataUrl(
  file: File,
  longestEdge = 1600,
  quality = 0.85,
): Promise<string> {
  const { dataUrl, image, width, height } = await normalizeImageFile(file)
  try {
    // The cap of 1 prevents enlarging. A 4000 × 3000 photo gets scale 0.4 and becomes 1600 × 1200,
    // while an 800 × 600 one keeps its size and is only encoded again.
    const scale = Math.min(1, longestEdge / Math.max(width, height))
    const surface = openSurface(width * scale, height * scale)
    surface.drawImage(image, 0, 0, surface.canvas.width, surface.canvas.height)
    return await canvasToJpegDataUrl(surface.canvas, quality)
  } catch (error) {
    const { name, type, size } = file
    console.warn('[pregrade-ui] image_compression_fallback', {
      name,
      type,
      size,
      width,
      height,
      error: messageOf(error),
    })
    // This is the file as read, at full size and in its own format, so it can be far longer than
    // the JPEG would be.
    return dataUrl
  }
}

/**
 * The box holds fractions of the photo's size. With 1000 × 1400 pixels and x 0.1, y 0.05, w 0.8, h
 * 0.9, the canvas is 800 × 1260 and the photo is drawn at -100, -70, so the canvas edges cut off
 * the rest. There is no fallback here: errors reach the caller.
 */
export async function cropImageToBounds(dataUrl: string, { x, y, w, h }: PhotoBox): Promise<string> {
  const image = await loadImageElement(dataUrl)
  const { naturalWidth: width, naturalHeight: height } = image
  const surface = openSurface(width * w, height * h)
  surface.drawImage(image, -Math.round(width * x), -Math.round(height * y))
  return canvasToJpegDataUrl(surface.canvas, CROP_QUALITY)
}

/** Loads a photo. Throws if the file isn't a picture, or if the picture is blank. */
async function normalizeImageFile(file: File) {
  const dataUrl = await readFileAsDataUrl(file)
  const image = await loadImageElement(dataUrl)
  const { naturalWidth: width, naturalHeight: height } = image
  if (!width || !height) throw new Error('INVALID_IMAGE_DIMENSIONS')

  // Squeezes the whole photo into 24 × 24 pixels, so the check reads 576 pixels whatever the
  // photo's size.
  const sample = openSurface(SAMPLE_SIZE, SAMPLE_SIZE)
  sample.drawImage(image, 0, 0, SAMPLE_SIZE, SAMPLE_SIZE)
  if (isBlank(sample.getImageData(0, 0, SAMPLE_SIZE, SAMPLE_SIZE).data))
    throw new Error('IMAGE_CONTENT_UNCLEAR')
  return { dataUrl, image, width, height }
}

function isBlank(pixels: Uint8ClampedArray): boolean {
  const brightness: number[] = []
  let isVisible = false
  for (let at = 0; at < pixels.length; at += 4) {
    const [red = 0, green = 0, blue = 0, alpha = 0] = pixels.subarray(at, at + 4)
    brightness.push(Math.round((red + green + blue) / 3))
    isVisible ||= alpha > FAINTEST_VISIBLE
  }
  // Brightness from 120 to 125 spans 5 and counts as blank; from 120 to 126 it doesn't.
  return !isVisible || Math.max(...brightness) - Math.min(...brightness) < LEAST_CONTRAST
}

function readFileAsDataUrl(file: File): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader()
    reader.onerror = () => reject(new Error('FILE_READ_FAILED'))
    reader.onload = () => {
      const { result } = reader
      // The browser takes the prefix from the file's type, so a file without an image type is
      // rejected here, before decoding.
      if (typeof result === 'string' && result.startsWith('data:image/')) resolve(result)
      else reject(new Error('INVALID_IMAGE_DATA'))
    }
    reader.readAsDataURL(file)
  })
}

function loadImageElement(source: string): Promise<HTMLImageElement> {
  return new Promise((resolve, reject) => {
    const image = new Image()
    image.onload = () => resolve(image)
    image.onerror = () => reject(new Error('IMAGE_DECODE_FAILED'))
    image.src = source
  })
}

function openSurface(width: number, height: number): CanvasRenderingContext2D {
  const canvas = document.createElement('canvas')
  // A canvas with a side of 0 can't be exported, so a very thin result still gets one pixel.
  canvas.width = Math.max(1, Math.round(width))
  canvas.height = Math.max(1, Math.round(height))
  const surface = canvas.getContext('2d')
  if (!surface) throw new Error('CANVAS_CONTEXT_UNAVAILABLE')
  surface.imageSmoothingEnabled = true
  surface.imageSmoothingQuality = 'high'
  return surface
}

async function canvasToJpegDataUrl(canvas: HTMLCanvasElement, quality: number): Promise<string> {
  const encoded = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', quality))
  // `toBlob` passes null if the encoding fails.
  if (!encoded?.size) throw new Error('CANVAS_EXPORT_FAILED')
  return readFileAsDataUrl(new File([encoded], 'pregrade.jpg', { type: 'image/jpeg' }))
}
