/*
 * Renders the top of the home page: a status label, the headline and links to the main tasks. Only
 * the label depends on data, so the rest appears without waiting for a request.
 */
import { useQuery } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import { Button } from '@/components/ui/button'
import { liveBreaksQuery } from '@/lib/discovery/home/home-queries'

export function Hero() {
  return (
    <section className="grid justify-items-start gap-3.5 pb-5">
      <HeroLabel />
      <h1 className="text-3xl max-[22rem]:text-2xl">
        Check TCG prices in <span className="bg-gold-sheen bg-clip-text text-transparent">PHP</span>
        <br />
        before you buy or sell.
      </h1>
      <p className="max-w-xl text-ink-soft">
        Holvane is the Filipino-first marketplace for Pokémon, One Piece, Gundam and more — with live market
        references, verified sales, and smart listing tools.
      </p>
      <div className="flex w-full flex-wrap gap-3 max-sm:*:grow">
        <Button variant="main" asChild className="max-sm:w-full">
          <Link to="/card-database">Check Prices</Link>
        </Button>
        <Button asChild>
          <Link to="/browse">Browse Marketplace</Link>
        </Button>
        <Button asChild>
          <Link to="/sell">Sell a Card</Link>
        </Button>
      </div>
      <p className="text-ink-faint text-xs">Price Check · Marketplace · Verified Sales</p>
    </section>
  )
}

/**
 * Shared by both forms of the label, so that its layout stays the same when it turns from text
 * into a link.
 */
const labelClass = 'flex items-center gap-2 text-ink-soft text-sm'

function HeroLabel() {
  const { data: isLive } = useQuery(liveBreaksQuery())
  // Covers a pending and a failed query as well as a negative answer, since `data` is undefined in
  // the first two. The label therefore starts as plain text and claims to be live only once the
  // query has said so.
  if (!isLive) {
    return (
      <p className={labelClass}>
        <span className="size-2 rounded-full bg-ink-faint" aria-hidden />
        Holvane Marketplace
      </p>
    )
  }
  return (
    <Link to="/breaks" title="See live breaks" className={`${labelClass} touch-target hover:text-ink`}>
      <span className="size-2 animate-pulse rounded-full bg-good" aria-hidden />
      Live · Holvane Marketplace
    </Link>
  )
}
