import { readSameSitePath } from '@/lib/app/router/same-site-path'

/** Returns the path in a message's `url`. Ignores the host, so that the path can't lead to another site. */
export function readPushedPath(url: unknown): string | undefined {
  if (typeof url !== 'string' || url === '') return undefined
  const path = url.replace(/^https?:\/\/[^/?#]*/i, '')
  return readSameSitePath(path.startsWith('/') ? path : `/${path}`)
}
