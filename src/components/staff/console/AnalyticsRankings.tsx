/*
 * Draws three ranked lists for the analytics tab: categories, search terms and saved listings.
 * Each component takes one array from the loaded `AdminAnalytics` and renders it in the order
 * given, without sorting, so the ranking is decided by the query. An empty array keeps the heading
 * and adds a short message.
 */
import { Link } from '@tanstack/react-router'
import { EyeIcon, HeartIcon } from 'lucide-react'
import { Badge } from '@/components/ui/badge'
import { EmptyState } from '@/components/ui/empty-state'
import { SmartImage } from '@/components/ui/images/SmartImage'
import { Panel } from '@/components/ui/panel'
import { Section } from '@/components/ui/section'
import { formatPrice } from '@/lib/base/format-price'
import { spellOut } from '@/lib/community/breaks/break-terms'
import { findCover } from '@/lib/listings/listing-card-data'
import type { AdminAnalytics } from '@/lib/staff/console/analytics-queries'

/**
 * Expects the category with the most listings first, since the bars are measured against the first
 * entry. When the first has 40 listings, one with 10 gets a bar 25% wide. Views are printed but do
 * not affect the width.
 */
export function TopCategories({ categories }: { categories: AdminAnalytics['topCategories'] }) {
  // The 1 covers both an empty array and a first entry with 0 listings, where the width would
  // otherwise be 0 / 0 and come out as `NaN%`.
  const most = categories[0]?.listings || 1
  return (
    <Panel>
      <h2 className="mb-3 text-base">Top Categories</h2>
      {categories.length === 0 && <p className="text-ink-soft text-md">No data.</p>}
      <ol className="grid gap-3">
        {categories.map(({ category, listings, views }) => (
          <li key={category}>
            <p className="flex items-baseline justify-between gap-2 text-md">
              {spellOut(category)}
              <span className="flex items-center gap-1 text-ink-faint text-xs tabular-nums">
                {listings} listings · <EyeIcon aria-label="Views" className="size-3.5" /> {views}
              </span>
            </p>
            <div className="mt-1 h-1.5 rounded-full bg-ink/9">
              <div
                className="h-full rounded-full bg-gold/70"
                style={{ width: `${(listings / most) * 100}%` }}
              />
            </div>
          </li>
        ))}
      </ol>
    </Panel>
  )
}

/**
 * The rank is the position in the array, with index 0 shown as #1, so equal counts still get
 * different ranks. The query text is the React key, so a term must appear only once.
 */
export function TopSearches({ searches }: { searches: AdminAnalytics['topSearches'] }) {
  return (
    <Panel>
      <h2 className="mb-3 text-base">Top Searches (14d)</h2>
      {searches.length === 0 && <p className="text-ink-soft text-md">No searches recorded yet.</p>}
      <ol className="grid grid-cols-1 gap-1.5">
        {searches.map(({ query, count }, index) => (
          <li key={query} className="flex items-center gap-2 text-md tabular-nums">
            <span className="w-7 shrink-0 text-ink-faint text-sm">#{index + 1}</span>
            <span className="flex-1 truncate">{query}</span>
            <Badge>{count}</Badge>
          </li>
        ))}
      </ol>
    </Panel>
  )
}

/**
 * The whole panel is one link to the listing. A listing without a cover passes an undefined `src`
 * to `SmartImage`.
 */
export function MostSaved({ saved }: { saved: AdminAnalytics['topSavedListings'] }) {
  return (
    <Section title="Most Saved Listings" className="mt-1">
      {saved.length === 0 && <EmptyState icon={HeartIcon} title="No saved listings yet." />}
      <ol className="grid grid-cols-2 gap-2 sm:grid-cols-3">
        {saved.map(({ listing, count }) => (
          <li key={listing.id}>
            <Panel asChild className="block p-2 transition-colors duration-150 hover:bg-raised">
              <Link to="/listing/$id" params={{ id: listing.id }}>
                <SmartImage
                  src={findCover(listing.listing_images)?.image_url}
                  width={320}
                  aspectRatio="4/3"
                  rounded="rounded-sm"
                />
                <p className="mt-2 truncate font-medium text-sm">{listing.title}</p>
                <p className="flex items-center justify-between text-sm">
                  <span className="price">{formatPrice(listing.price)}</span>
                  <span className="flex items-center gap-1 text-ink-soft tabular-nums">
                    <HeartIcon aria-label="Saves" className="size-3.5" />
                    {count}
                  </span>
                </p>
              </Link>
            </Panel>
          </li>
        ))}
      </ol>
    </Section>
  )
}
