import { useQuery } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import { formatRelativeTime } from '@/lib/base/relative-time'
import { tickerAuctionsQuery, useListings } from '@/lib/discovery/home/home-queries'

const KINDS = {
  listing: { label: 'New', to: '/listing/$id' },
  auction: { label: 'New auction', to: '/auctions/$id' },
} as const

export type TickerItem = { id: string; title: string; created_at: string | null; kind: keyof typeof KINDS }

const SECONDS_PER_ITEM = 6
const MAX_ITEMS = 16

export function NewArrivals() {
  const listings = useListings({ orderBy: 'created_at', limit: 12 })
  const auctions = useQuery(tickerAuctionsQuery())
  // Waits for both queries, since the band would jump if its items changed while it moves.
  if (listings.isPending || auctions.isPending) return <div className={bandClass} />

  const items: TickerItem[] = [
    ...(listings.data ?? []).map((listing) => ({ ...listing, kind: 'listing' as const })),
    ...(auctions.data ?? []).map((auction) => ({ ...auction, kind: 'auction' as const })),
  ]
  const timeOf = (item: TickerItem) => Date.parse(item.created_at ?? '')
  return <NewArrivalsTicker items={items.sort((a, b) => timeOf(b) - timeOf(a)).slice(0, MAX_ITEMS)} />
}

/**
 * A band of new items that scrolls endlessly. It stops under the pointer, and while an item has keyboard
 * focus, which also scrolls the item into view.
 */
export function NewArrivalsTicker({ items }: { items: readonly TickerItem[] }) {
  if (items.length === 0) return null
  return (
    <section
      aria-label="New arrivals"
      className={bandClass}
      onBlur={(event) => {
        event.currentTarget.scrollLeft = 0
      }}
    >
      <div
        className="flex w-max animate-ticker hover:[animation-play-state:paused] active:[animation-play-state:paused] has-focus-visible:animate-none motion-reduce:animate-none"
        style={{ animationDuration: `${items.length * SECONDS_PER_ITEM}s` }}
      >
        <TickerItems items={items} />
        {/* A second copy after the first makes the loop seamless. */}
        <TickerItems items={items} isCopy />
      </div>
    </section>
  )
}

const bandClass =
  '-mx-4 mt-4 h-11 overflow-hidden border-line/60 border-y mask-x-from-95% motion-reduce:no-scrollbar motion-reduce:overflow-x-auto'

/** The band's items. The copy is hidden from the keyboard and screen readers, which need each item once. */
function TickerItems({ items, isCopy }: { items: readonly TickerItem[]; isCopy?: true }) {
  const now = Date.now()
  return (
    <ul aria-hidden={isCopy} className="flex">
      {items.map((item) => (
        <li key={item.id}>
          <Link
            to={KINDS[item.kind].to}
            params={{ id: item.id }}
            tabIndex={isCopy && -1}
            className="flex h-10.5 items-center gap-2 whitespace-nowrap px-4 text-ink-soft text-sm -outline-offset-2 hover:text-ink"
          >
            <span aria-hidden className="size-1.5 animate-pulse rounded-full bg-gold" />
            <span className="font-semibold text-gold">{KINDS[item.kind].label}</span>
            <span className="max-w-52 truncate">{item.title}</span>
            <span className="text-ink-faint">· {formatRelativeTime(item.created_at, now)}</span>
          </Link>
        </li>
      ))}
    </ul>
  )
}
