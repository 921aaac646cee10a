import { readSameSitePath } from '@/lib/app/router/same-site-path'

/** Returns the path on this site for a message's `url`, which can never lead to another site. */
export function readPushedPath(url: unknown): string | undefined {
  if (typeof url !== 'string' || url === '') return undefined
  const path = url.replace(/^https?:\/\/[^/?#]*/i, '')
  return readSameSitePath(path.startsWith('/') ? path : `/${path}`)
}
