/** A card as a table row (snake case) or as an object of our pages (camel case). */
type CardImages = {
  holvaneImageUrl?: unknown
  holvane_image_url?: unknown
  imageUrl?: unknown
  image_url?: unknown
  image?: unknown
}

/** Returns the URL of our own copy of a card's image, else of the provider's. */
export function resolveCardImage(card: CardImages | null | undefined): string | null {
  if (!card) return null
  const candidates = [card.holvaneImageUrl, card.holvane_image_url, card.imageUrl, card.image_url, card.image]
  return candidates.find((url): url is string => typeof url === 'string' && url !== '') ?? null
}

export type ImageHost = 'missing' | 'supabase' | 'optcgapi' | 'bandai' | 'other'

const STORAGE_DOMAINS = ['supabase.co', 'supabase.in']
export const CARD_API_DOMAIN = 'optcgapi.com'
const PUBLISHER_NAMES = ['bandai', 'onepiece-cardgame']

/** Returns where an image is hosted, so that staff can see how many images still depend on other servers. */
export function classifyImageHost(url: string | null | undefined): ImageHost {
  if (!url) return 'missing'
  if (!URL.canParse(url)) return 'other'
  const { hostname } = new URL(url)
  if (STORAGE_DOMAINS.some((domain) => hostname.endsWith(`.${domain}`))) return 'supabase'
  if (hostname.includes(CARD_API_DOMAIN)) return 'optcgapi'
  if (PUBLISHER_NAMES.some((name) => hostname.includes(name))) return 'bandai'
  return 'other'
}
