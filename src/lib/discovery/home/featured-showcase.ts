/*
 * Chooses the listings for the home page's showcase. Pinned listings are read first, and if they
 * don't fill it, a pool of recent premium listings is read, rated with its saves and offers, and
 * sorted by score. Both paths start from `liveListings`, apply `passesQuality` and end in
 * `toFeaturedItem`, so they return the same shape.
 */
import { supabase } from '@/lib/backend/supabase'
import { transformedImageUrl } from '@/lib/base/images/image-urls'
import { LIVE_STATUSES } from '@/lib/listings/listing-card-data'
import { badgeFor, type Candidate, type Engagement, passesQuality, scoreRow } from './featured-rules'

const SELECT_COLS = `id, title, price, category, game, grading_company, grade, thumbnail_url, image_url, view_count,
  created_at, bumped_at, is_featured, is_trending, is_suspicious, is_duplicate_of, rarity, seller_verified,
  showcase_priority, showcase_desktop_crop, showcase_mobile_crop`

/**
 * Only this many of the newest candidates are rated, so an older listing can't appear by its score
 * alone.
 */
const POOL_SIZE = 60
/** Base score of pinned listings, far above any computed score. */
const PIN_SCORE = 9_999_999

export type FeaturedItem = ReturnType<typeof toFeaturedItem>

const liveListings = () =>
  supabase.from('browse_listings').select(SELECT_COLS).in('status', LIVE_STATUSES).is('sold_at', null)

/**
 * Returns staff's pins first, then the best of the newest premium listings. If a read fails, its listings are
 * left out.
 */
export async function fetchFeaturedShowcase(count = 3): Promise<FeaturedItem[]> {
  // One time for both reads, so that pins expire and recency is measured at the same moment.
  const now = Date.now()
  const pins = await fetchPins(count, now)
  if (pins.length === count) return pins
  // Has to wait for the pins, because their ids are excluded here.
  const picks = await fetchPicks(
    pins.map(({ id }) => id),
    now,
  )
  return [...pins, ...picks].slice(0, count)
}

/**
 * Returns at most `count` pins, highest priority first and then the latest pinned. A pin without
 * an end date doesn't expire.
 */
async function fetchPins(count: number, now: number) {
  const { data } = await liveListings()
    .gt('showcase_priority', 0)
    .or(`showcase_until.is.null,showcase_until.gt.${new Date(now).toISOString()}`)
    .order('showcase_priority', { ascending: false })
    .order('showcase_pinned_at', { ascending: false })
    .limit(count)
  // Pins must pass the quality check, too. It runs after the limit, so a rejected pin leaves its
  // place to the picks.
  return (data ?? [])
    .filter(passesQuality)
    .map((row) => toFeaturedItem(row, 'admin', PIN_SCORE + (row.showcase_priority ?? 0)))
}

async function fetchPicks(pinnedIds: string[], now: number) {
  // Narrower than `passesQuality`: a high price or a verified seller alone doesn't bring a listing
  // into the pool.
  let query = liveListings()
    .is('is_suspicious', false)
    .is('is_duplicate_of', null)
    .or('is_featured.is.true,is_trending.is.true,category.eq.slabs,grading_company.not.is.null')
  // Keeps a pinned listing from appearing a second time among the picks.
  for (const id of pinnedIds) query = query.neq('id', id)
  const { data } = await query.order('created_at', { ascending: false, nullsFirst: false }).limit(POOL_SIZE)

  const pool = (data ?? []).filter(passesQuality)
  const counts = await fetchEngagementCounts(pool.map(({ id }) => id!))
  // Listings without a row of totals are rated with no saves and no offers, which also happens to
  // all of them if that read fails.
  return pool
    .map((row) =>
      toFeaturedItem(row, 'smart', scoreRow(row, counts.get(row.id) ?? { saves: 0, liveOffers: 0 }, now)),
    )
    .sort((a, b) => b.score - a.score)
}

async function fetchEngagementCounts(ids: string[]): Promise<Map<string | null, Engagement>> {
  // Skips the request when there is nothing to count.
  if (ids.length === 0) return new Map()
  const { data } = await supabase
    .from('listing_totals')
    .select('listing_id, saves, live_offers')
    .in('listing_id', ids)
  // If the read failed, `data` is null and the map stays empty.
  return new Map(
    data?.map((row) => [row.listing_id, { saves: row.saves ?? 0, liveOffers: row.live_offers ?? 0 }]),
  )
}

function toFeaturedItem(row: Candidate, tier: 'admin' | 'smart', score: number) {
  const { id, title, category, game, grading_company, grade, price } = row
  // The thumbnail is used only when there is no full image.
  const photo = row.image_url ?? row.thumbnail_url
  return {
    id: id ?? '',
    title: title ?? '',
    category,
    game,
    grading_company,
    grade,
    price,
    image_url: transformedImageUrl(photo, { width: 640, quality: 85 }),
    tier,
    badge: badgeFor(row, tier),
    score,
    desktop_crop: row.showcase_desktop_crop,
    mobile_crop: row.showcase_mobile_crop,
  }
}
