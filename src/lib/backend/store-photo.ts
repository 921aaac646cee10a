import { supabase } from '@/lib/backend/supabase'
import { compressImage } from '@/lib/base/images/compress-image'
import { photoExtension } from '@/lib/base/images/photo-types'

type Place = {
  bucket: string
  /** The path without its extension. */
  name: string
  maxDim: number
  quality: number
  /** The type that a large photo is converted to; JPEG by default. */
  mimeType?: string
  cacheControl?: string
  /** Stops the upload. */
  signal?: AbortSignal
}

/** Shrinks a photo and uploads it as a new file. Returns its path in the bucket. */
export async function storePhoto(
  file: File,
  { bucket, name, cacheControl = '3600', signal, ...options }: Place,
) {
  const photo = await compressImage(file, options)
  const path = `${name}.${photoExtension(photo)}`
  const { error } = await supabase.storage
    .from(bucket, signal)
    .upload(path, photo, { contentType: photo.type, cacheControl })
  if (error) throw error
  return path
}
