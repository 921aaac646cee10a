/*
 * Reads a chosen file into a data URL, and separately compresses a file and stores it in the
 * `dozad-cards` bucket under a name made of the card's code and the time. The upload takes the
 * file itself, not the data URL.
 */
import { supabase } from '@/lib/backend/supabase'
import { compressImage } from '@/lib/base/images/compress-image'

const MAX_BYTES = 8_000_000

/** A chosen file, with its data URL for the preview and for the AI gateway. */
export type CardPicture = { file: File; dataUrl: string }

export async function readCardPicture(file: File): Promise<CardPicture> {
  if (file.size > MAX_BYTES) throw new Error('Image too large (max 8 MB)')
  return new Promise((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve({ file, dataUrl: String(reader.result) })
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(file)
  })
}

export function nameCardImage(code: string, fileName: string, now: number) {
  // Without a dot, `lastIndexOf` gives -1 and the slice starts at 0, so `scan` is its own ending.
  // The ending of `a./` is `/`, which is stripped to nothing and becomes `jpg`.
  const ending = fileName.slice(fileName.lastIndexOf('.') + 1)
  const extension = ending.toLowerCase().replace(/[^a-z0-9]/g, '') || 'jpg'
  return `${code.toUpperCase().replace(/[^A-Z0-9-]/g, '')}-${now}.${extension}`
}

/** Uploads a card's picture and returns its public URL. */
export async function uploadCardImage(code: string, file: File): Promise<string> {
  const bucket = supabase.storage.from('dozad-cards')
  const type = file.type || 'image/jpeg'
  const picture = await compressImage(new File([file], file.name, { type }), { mimeType: type })
  const name = nameCardImage(code, picture.name, Date.now())
  // With `upsert`, an upload under an existing name, which takes the same code in the same
  // millisecond, replaces the picture instead of failing.
  const { error } = await bucket.upload(name, picture, { upsert: true })
  if (error) throw new Error(`Image upload failed: ${error.message}`)
  return bucket.getPublicUrl(name).data.publicUrl
}
