/*
 * Builds the link preview of a shared listing. `loadListingShare` reads the listing, replaces the
 * price of a sold one with the paid price, and condenses the result into a card, which `shareHead`
 * turns into the tags of the document head. If a step yields no listing, the card describes the
 * marketplace but keeps the addresses of the requested id.
 */
import { CATEGORIES, GAMES } from '@/data/marketplace'
import { serverTimeoutSignal } from '@/lib/app/router/limit-reads'
import { CANONICAL_SITE_URL, SHARE_IMAGE_URL } from '@/lib/app/site'
import { supabase } from '@/lib/backend/supabase'
import { formatPrice } from '@/lib/base/format-price'
import { labelOf } from '@/lib/listings/labels'
import { findCover } from '@/lib/listings/listing-card-data'
import { withPaidPrices } from '@/lib/listings/paid-prices'
import { shareUrl } from './share-listing'

export type ShareCard = {
  id: string
  title: string
  description: string
  image: string
  /** The shared URL. */
  url: string
  /** URL of the page that the shared URL leads to. */
  target: string
}

/**
 * Loads the preview of a shared listing. If a visitor may not see it, or it can't be read, returns the
 * preview of the marketplace.
 */
export async function loadListingShare(id: string): Promise<ShareCard> {
  // Both reads share this signal, so the time limit covers them together rather than starting anew
  // for the second.
  const signal = serverTimeoutSignal()
  // The client returns a failure instead of throwing it. Just `data` is read, so a failed query
  // and a listing that isn't found both end in the general preview.
  const { data } = await supabase
    .from('listings')
    .select(
      `id, status, title, price, category, game, language, thumbnail_url, listing_images(image_url, display_order),
      profiles!listings_seller_id_fkey(location)`,
    )
    .eq('id', id)
    .abortSignal(signal)
    .maybeSingle()
  // If the paid price can't be read, the listing is dropped altogether, because its own `price`
  // may differ from what was paid.
  const [listing] = data ? await withPaidPrices([data], signal).catch(() => []) : []
  const addresses = {
    id,
    url: shareUrl(id),
    target: `${CANONICAL_SITE_URL}/listing/${encodeURIComponent(id)}`,
  }
  if (!listing) {
    return {
      ...addresses,
      title: 'Holvane Marketplace Listing',
      description: 'Browse trading cards on Holvane — the Philippines TCG marketplace.',
      image: SHARE_IMAGE_URL,
    }
  }
  // Missing facts are filtered out before joining, so no stray separators appear.
  const facts = [
    labelOf(CATEGORIES, listing.category),
    formatPrice(listing.price),
    listing.profiles?.location,
    listing.language?.toUpperCase(),
    labelOf(GAMES, listing.game),
  ]
  // `||` also skips an empty thumbnail URL, so the cover photo is used next, and then the general
  // image.
  const image = listing.thumbnail_url || findCover(listing.listing_images)?.image_url
  return {
    ...addresses,
    title: listing.title,
    description: facts.filter(Boolean).join(' · '),
    image: image ? absoluteUrl(image) : SHARE_IMAGE_URL,
  }
}

/** Makes a URL absolute: previews are rendered on other sites, where a path alone leads nowhere. */
export function absoluteUrl(address: string): string {
  if (/^https?:\/\//i.test(address)) return address
  // This must come before the last line, which strips a single slash: `//a.test/1.jpg` would
  // otherwise become a path on this site instead of keeping its host.
  if (address.startsWith('//')) return `https:${address}`
  return `${CANONICAL_SITE_URL}/${address.replace(/^\//, '')}`
}

/**
 * `og:url` names the shared URL, while the canonical link points search engines to the listing's
 * own page.
 */
export function shareHead({ title, description, image, url, target }: ShareCard) {
  return {
    meta: [
      { title: `${title} — Holvane` },
      { name: 'description', content: description },
      { property: 'og:title', content: title },
      { property: 'og:description', content: description },
      { property: 'og:image', content: image },
      { property: 'og:url', content: url },
      { property: 'og:type', content: 'product' },
      { property: 'og:site_name', content: 'Holvane' },
      { name: 'twitter:card', content: 'summary_large_image' },
      { name: 'twitter:title', content: title },
      { name: 'twitter:description', content: description },
      { name: 'twitter:image', content: image },
    ],
    links: [{ rel: 'canonical', href: target }],
  }
}
