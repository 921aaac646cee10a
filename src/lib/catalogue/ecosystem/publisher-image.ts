const PUBLISHER_ORIGIN: string = (import.meta.env.VITE_PUBLISHER_IMAGE_ORIGIN || '').replace(/\/$/, '')

/**
 * Returns the URL of the publisher's own picture of a One Piece card; `null` if its site is not configured.
 */
export function bandaiImage(code: string | null | undefined): string | null {
  if (!PUBLISHER_ORIGIN || !code) return null
  return `${PUBLISHER_ORIGIN}/images/cardlist/card/${encodeURIComponent(code.toUpperCase())}.png`
}
