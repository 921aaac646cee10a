import type { Backend } from '../backend.ts'
import { upload } from '../storage/upload.ts'

/** Stores a JPEG through the same door as an upload, and answers its public address. */
export async function storeDemoPicture(
  backend: Backend,
  address: { bucket: string; name: string },
  jpeg: Buffer,
) {
  const request = new Request(backend.settings.url, {
    method: 'POST',
    headers: { 'content-type': 'image/jpeg', 'cache-control': 'max-age=31536000' },
    body: new Uint8Array(jpeg),
  })
  const caller = { role: 'service_role', claims: { role: 'service_role' } } as const
  await upload(request, address, caller, backend, true)
  return `${backend.settings.url}/storage/v1/object/public/${address.bucket}/${address.name}`
}
