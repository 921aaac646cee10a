import { Link } from '@tanstack/react-router'
import { Button } from '@/components/ui/button'

export function Hero() {
  return (
    <section className="grid justify-items-start gap-3.5 pb-5">
      <p className="flex items-center gap-2 text-ink-soft text-sm">
        <span className="size-2 rounded-full bg-ink-faint" aria-hidden />
        Holvane Marketplace
      </p>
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
