const PUBLISHER_ORIGIN: string = (import.meta.env.VITE_PUBLISHER_IMAGE_ORIGIN || '').replace(/\/$/, '')

/** The publisher's own picture of a One Piece card. While its site is not set, there is none and nothing is asked. */
export function bandaiImage(code: string | null | undefined): string | null {
  if (!PUBLISHER_ORIGIN || !code) return null
  return `${PUBLISHER_ORIGIN}/images/cardlist/card/${encodeURIComponent(code.toUpperCase())}.png`
}
