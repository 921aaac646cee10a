import { CANONICAL_SITE_URL } from '@/lib/app/site'
import { type BackendClient, supabase } from '@/lib/backend/supabase'

const FIXED_PATHS = ['/', '/browse', '/sold', '/safety', '/conditions']
const MAX_LISTINGS = 5000
/** The backend's limit of rows per request. */
const PAGE_SIZE = 1000
const TIMEOUT_MS = 10_000

type ListingEntry = {
  id: string
  updated_at: string
}

/**
 * Returns the sitemap: the fixed pages and the most recently updated listings. If the backend fails, it
 * contains only the fixed pages.
 */
export async function createSitemap(): Promise<string> {
  return renderSitemap(await readPublicListings().catch(() => []))
}

export function renderSitemap(listings: ListingEntry[]): string {
  return [
    '<?xml version="1.0" encoding="UTF-8"?>',
    '<urlset xmlns="http://www.sitemaps.org/schemas/sitemap/0.9">',
    ...FIXED_PATHS.map((path) => `<url><loc>${CANONICAL_SITE_URL}${path}</loc></url>`),
    ...listings.map(({ id, updated_at }) => {
      const address = escapeXml(`${CANONICAL_SITE_URL}/listing/${id}`)
      return `<url><loc>${address}</loc><lastmod>${updated_at.slice(0, 10)}</lastmod></url>`
    }),
    '</urlset>',
  ].join('\n')
}

/**
 * Reads page by page. Each page starts after the last row of the previous one, so that concurrent changes
 * shift no rows.
 */
export async function readPublicListings(client: BackendClient = supabase): Promise<ListingEntry[]> {
  const signal = AbortSignal.timeout(TIMEOUT_MS)
  const listings: ListingEntry[] = []
  while (listings.length < MAX_LISTINGS) {
    let query = client
      .from('listings')
      .select('id, updated_at')
      .in('status', ['approved', 'reserved', 'sold'])
      .order('updated_at', { ascending: false })
      .order('id', { ascending: false })
      .limit(PAGE_SIZE)
    const last = listings.at(-1)
    if (last) {
      const { id, updated_at: at } = last
      query = query.or(`updated_at.lt."${at}",and(updated_at.eq."${at}",id.lt.${id})`)
    }
    const { data } = await query.abortSignal(signal).throwOnError()
    listings.push(...data)
    if (data.length < PAGE_SIZE) break
  }
  return listings
}

const ENTITIES: Record<string, string> = {
  '<': '&lt;',
  '>': '&gt;',
  '&': '&amp;',
  "'": '&apos;',
  '"': '&quot;',
}

export function escapeXml(text: string): string {
  return text.replace(/[<>&'"]/g, (character) => ENTITIES[character]!)
}
