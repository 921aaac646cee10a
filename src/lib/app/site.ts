/**
 * The site's public origin, without a final slash: canonical links, sitemap and share cards start with it.
 */
export const CANONICAL_SITE_URL: string = import.meta.env.VITE_SITE_URL
export const SHARE_IMAGE_URL: string = import.meta.env.VITE_SHARE_IMAGE_URL
export const SUPPORT_EMAIL: string = import.meta.env.VITE_SUPPORT_EMAIL
export const BUILD_ID: string = import.meta.env.VITE_BUILD_ID || 'build'

/** Parts of the host names of preview deployments. */
export const PREVIEW_HOSTS: string[] = (import.meta.env.VITE_PREVIEW_HOSTS || '').split(',').filter(Boolean)

/**
 * VAPID key with which browsers subscribe to pushes. It must be the public half of the key with which the
 * server signs them.
 */
export const VAPID_PUBLIC_KEY: string = import.meta.env.VITE_VAPID_PUBLIC_KEY || ''
