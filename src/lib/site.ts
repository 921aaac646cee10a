/** Public origin of the site, without a final slash: canonical links, sitemap and share cards start with it. */
export const CANONICAL_SITE_URL: string = import.meta.env.VITE_SITE_URL
export const SHARE_IMAGE_URL: string = import.meta.env.VITE_SHARE_IMAGE_URL
export const BUILD_ID: string = import.meta.env.VITE_BUILD_ID || 'build'
