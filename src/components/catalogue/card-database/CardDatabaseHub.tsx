/*
 * Renders the start page of the card database: a grid of games to open, a grid of announced ones,
 * and a note on prices. The games in ACTIVE_GAMES are listed at once, while each one in
 * LATER_GAMES waits for a query that tells whether it has data. Results are matched to games by
 * position, so the queries must be built from that same array in the same order. A single skeleton
 * tile stands for the checks that are still running, however many there are.
 */
import { useQueries } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import { LibraryIcon, LockIcon, SearchIcon } from 'lucide-react'
import { useState } from 'react'
import { Badge } from '@/components/ui/badge'
import { Panel } from '@/components/ui/panel'
import { Section } from '@/components/ui/section'
import { Skeleton } from '@/components/ui/skeleton'
import { cn } from '@/lib/base/cn'
import {
  gundamHasDataQueryOptions,
  lorcanaHasDataQueryOptions,
  riftboundHasDataQueryOptions,
} from '@/lib/catalogue/card-database/has-data-queries'
import { FactBadges } from './facts'
import {
  ACTIVE_GAMES,
  COMING_SOON,
  GUNDAM_BETA_TILE,
  type LiveGame,
  LORCANA_TILE,
  RIFTBOUND_TILE,
} from './games'
import { MAY_DIFFER } from './PriceNote'

const gridClass = 'grid grid-cols-2 gap-3 sm:grid-cols-3'

/** Games that are only shown once their first import has added cards. */
const LATER_GAMES = [
  { game: GUNDAM_BETA_TILE, check: gundamHasDataQueryOptions },
  { game: RIFTBOUND_TILE, check: riftboundHasDataQueryOptions },
  { game: LORCANA_TILE, check: lorcanaHasDataQueryOptions },
]

/** Whether an error replaces the page. It doesn't if there is an earlier result to show. */
const isUnanswered = (_error: Error, { state }: { state: { data?: unknown } }) => state.data === undefined

export function CardDatabaseHub() {
  // `throwOnError` comes after the spread, so it wins over a value in the shared options. A check
  // that fails with no earlier result throws to the nearest error boundary, while one that fails
  // on a refetch keeps its old data and so its tile.
  const checks = useQueries({
    queries: LATER_GAMES.map(({ check }) => ({ ...check, throwOnError: isUnanswered })),
  })
  // An empty array adds nothing to the result of `flatMap`, so a game is left out while its check
  // is pending and when the answer is no. For example, if the checks are yes, no and pending, only
  // the Gundam tile follows the active games, and the skeleton is shown after it.
  const games = [
    ...ACTIVE_GAMES,
    ...LATER_GAMES.flatMap(({ game }, place) => (checks[place]?.data?.hasData ? game : [])),
  ]
  // Tiles are keyed by their link in the first grid and by their title in the second, so these
  // must be unique within each list.
  return (
    <>
      <header className="grid gap-2.5">
        <h1 className="flex items-center gap-2.5">
          <LibraryIcon aria-hidden className="size-6 text-gold" />
          Check TCG Prices
        </h1>
        <p className="text-ink-soft text-md">
          Search a card, see its PHP-converted market reference, and view active listings or verified sales.
          Found yours? List it in seconds with Smart Listing.
        </p>
        <FactBadges facts={['Verified Sales', 'Smart Listing']}>
          <Badge tone="gold">PHP Reference</Badge>
        </FactBadges>
      </header>
      <Section title="Choose a game">
        <ul className={gridClass}>
          {games.map((game) => (
            <LiveGameTile key={game.to} game={game} />
          ))}
          {checks.some(({ isPending }) => isPending) && (
            <li>
              <Skeleton className="h-full min-h-48 rounded-md" />
            </li>
          )}
        </ul>
      </Section>
      <Section title="More games coming soon" className="mt-7">
        <ul className={gridClass}>
          {COMING_SOON.map((title) => (
            <ComingSoonTile key={title} title={title} />
          ))}
        </ul>
      </Section>
      <Panel className="mt-7 grid gap-1.5 text-ink-soft text-sm">
        <h2 className="flex items-center gap-2 text-ink text-md">
          <SearchIcon aria-hidden className="size-4" />
          About these prices
        </h2>
        <p>{MAY_DIFFER}</p>
        <p>More sets and games are being added regularly.</p>
      </Panel>
      <p className="mt-4 text-center text-ink-faint text-xs">
        Game logos and trademarks are property of their respective owners. Holvane is not affiliated with or
        endorsed by these companies.
      </p>
    </>
  )
}

/**
 * Everything in the tile is inside one link, so the whole area opens the game. The list item is a
 * grid, which stretches the panel to the height of its row, and `mt-auto` then keeps "Open" at the
 * bottom even if the texts above differ in length.
 */
function LiveGameTile({ game }: { game: LiveGame }) {
  const { title, subtitle, badge, to } = game
  return (
    <li className="grid min-w-0">
      <Panel
        asChild
        className="flex min-w-0 flex-col gap-1 p-3 transition-[background-color] duration-150 hover:bg-raised"
      >
        <Link to={to}>
          {/* The minimum height keeps the logos level on the narrowest phones, where some badges wrap. */}
          <div className="flex items-start justify-end max-[22rem]:min-h-9">
            <Badge className="px-1.5 text-[0.625rem]">{badge}</Badge>
          </div>
          <GameLogo game={game} />
          <h3 className="line-clamp-2 text-md">{title}</h3>
          <p className="line-clamp-2 text-ink-soft text-xs">{subtitle}</p>
          <span className="mt-auto pt-1 font-semibold text-gold text-sm">Open →</span>
        </Link>
      </Panel>
    </li>
  )
}

/**
 * Shows the icon until the logo has loaded. Otherwise, the server's HTML could show a broken picture before
 * hydration.
 */
function GameLogo({ game: { title, icon: Icon, logo } }: { game: LiveGame }) {
  // This starts as false on the server and in the browser alike, so the first render matches the
  // server's HTML. Nothing sets it back to false, and a logo that fails to load never sets it to
  // true, so the icon stays.
  const [isLoaded, setIsLoaded] = useState(false)
  // The image is transparent rather than absent while it loads, because the browser has to have it
  // in the page to fetch it. Its alternative text stays empty until then. The fixed height of the
  // box keeps the tile from changing size when the logo replaces the icon.
  return (
    <div className="relative grid h-18 place-items-center">
      {!isLoaded && <Icon aria-hidden strokeWidth={1.5} className="size-10 text-gold" />}
      {logo && (
        <img
          ref={(image) => {
            // A logo that loaded before hydration sends no further `load` event, so its size is
            // checked here. The width is 0 for a picture that is broken or not yet available.
            // React also calls this with null when it detaches the ref, hence the optional access.
            if (image?.naturalWidth) setIsLoaded(true)
          }}
          loading="lazy"
          src={logo}
          alt={isLoaded ? `${title} logo` : ''}
          onLoad={() => setIsLoaded(true)}
          className={cn('absolute inset-0 size-full object-contain py-2', !isLoaded && 'opacity-0')}
        />
      )}
    </div>
  )
}

/**
 * Unlike a live game's tile, this has no link, so a title is all it needs.
 */
function ComingSoonTile({ title }: { title: string }) {
  return (
    <li className="flex select-none flex-col items-start gap-1 rounded-md border border-line border-dashed p-3">
      <Badge>
        <LockIcon aria-hidden />
        Soon
      </Badge>
      <h3 className="line-clamp-2 text-ink-soft text-sm">{title}</h3>
      <p className="mt-auto text-ink-faint text-xs">Coming soon</p>
    </li>
  )
}
