import type { QueryClient } from '@tanstack/react-query'
import { setPageStatus } from '@/lib/app/router/page-status'
import { CANONICAL_SITE_URL } from '@/lib/app/site'
import { truncateText } from '@/lib/base/truncate-text'
import { type ListingRecord, loadListing } from './listing-page-queries'

type ListingHeadData = Pick<
  ListingRecord,
  'id' | 'title' | 'price' | 'status' | 'category' | 'grading_company' | 'grade' | 'thumbnail_url'
> & { description: string; image: string | undefined }

const pesos = new Intl.NumberFormat('en-PH', { style: 'currency', currency: 'PHP' })

/** Loads a listing into the cache for its page, and returns the page's head. */
export async function loadListingHead(queryClient: QueryClient, id: string) {
  const listing = await loadListing(queryClient, id)
  // Search engines drop a page that is gone (404), and retry one that could not be read (503).
  if (!listing) setPageStatus(listing === null ? 404 : 503)
  return listingHead(
    listing
      ? {
          ...listing,
          description: listing.description ?? '',
          image: listing.listing_images[0]?.image_url,
        }
      : null,
  )
}

/**
 * Returns the metadata for search engines and link previews. It reveals nothing about a listing that the
 * visitor may not see.
 */
export function listingHead(listing: ListingHeadData | null) {
  if (!listing) return { meta: [{ title: 'Listing — Holvane' }, { name: 'robots', content: 'noindex' }] }

  const { id, grading_company, grade, image, status } = listing
  const url = `${CANONICAL_SITE_URL}/listing/${id}`
  const price = pesos.format(listing.price)
  const name = grading_company && grade ? `${listing.title} · ${grading_company} ${grade}` : listing.title
  const title = `${name} — ${price} | Holvane`
  const description = truncateText(
    listing.description || `${listing.title} for sale on Holvane. ${price}.`,
    155,
  )
  const isSold = status === 'sold'
  // A photo itself can be too large for the previews of chat apps.
  const preview = listing.thumbnail_url || image
  const picture = preview
    ? [
        { property: 'og:image', content: preview },
        { name: 'twitter:image', content: preview },
      ]
    : []

  return {
    meta: [
      { title },
      { name: 'description', content: description },
      { property: 'og:type', content: 'product' },
      { property: 'og:url', content: url },
      { property: 'og:title', content: title },
      { property: 'og:description', content: description },
      ...picture,
      { name: 'twitter:card', content: 'summary_large_image' },
      { name: 'twitter:title', content: title },
      { name: 'twitter:description', content: description },
      { property: 'product:price:amount', content: String(listing.price) },
      { property: 'product:price:currency', content: 'PHP' },
      { property: 'product:availability', content: isSold ? 'out of stock' : 'in stock' },
      { name: 'robots', content: isSold ? 'noindex,follow' : 'index,follow' },
    ],
    links: [{ rel: 'canonical', href: url }],
    scripts: [{ type: 'application/ld+json', children: toScriptText(describeProduct(listing, url)) }],
  }
}

function describeProduct(
  { id, title, description, category, image, price, status }: ListingHeadData,
  url: string,
) {
  const availability = status === 'sold' ? 'SoldOut' : status === 'reserved' ? 'Reserved' : 'InStock'
  return {
    '@context': 'https://schema.org',
    '@type': 'Product',
    name: title,
    description: description || title,
    sku: id,
    category,
    image,
    offers: {
      '@type': 'Offer',
      url,
      price,
      priceCurrency: 'PHP',
      itemCondition: 'https://schema.org/UsedCondition',
      availability: `https://schema.org/${availability}`,
    },
  }
}

/** Returns JSON for a script element. A seller's text must not be able to close that element. */
const toScriptText = (value: object) => JSON.stringify(value).replaceAll('<', '\\u003c')
