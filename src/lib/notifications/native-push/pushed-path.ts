import { readSameSitePath } from '@/lib/app/router/same-site-path'

/** The page of this site that a message's `url` means. Whatever it says, it never leads to another site. */
export function readPushedPath(url: unknown): string | undefined {
  if (typeof url !== 'string' || url === '') return undefined
  const path = url.replace(/^https?:\/\/[^/?#]*/i, '')
  return readSameSitePath(path.startsWith('/') ? path : `/${path}`)
}
