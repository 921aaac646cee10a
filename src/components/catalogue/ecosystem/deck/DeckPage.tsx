/*
 * Loads one public deck by the slug in the URL and lays out all sections of its page. The query
 * result becomes a DeckView, which the sections share as their only source of deck data. Before
 * that, the page shows a loading state, an error with a retry, or a notice that the deck is gone.
 * The page also keeps the tally of owned cards and the flag for the missing list, and passes both
 * to DeckCompletion with the callbacks that change them.
 */
import { useQuery } from '@tanstack/react-query'
import { getRouteApi, Link } from '@tanstack/react-router'
import { ArrowLeftIcon, CrownIcon, FlameIcon, PackageIcon } from 'lucide-react'
import { useMemo, useState } from 'react'
import { Button } from '@/components/ui/button'
import { QueryError } from '@/components/ui/query-error'
import { Skeleton } from '@/components/ui/skeleton'
import { gameLabel } from '@/lib/catalogue/cards/slug'
import { adjustOwned, type OwnedTally } from '@/lib/catalogue/ecosystem/deck-rows'
import { publicDeckQuery } from '@/lib/catalogue/ecosystem/ecosystem-queries'
import { cardPage } from '../CardTile'
import { EcoEmpty, SourceNote } from '../EcoSection'
import { EcosystemBreadcrumbs } from '../EcosystemBreadcrumbs'
import { type EcosystemCrossLink, EcosystemCrossLinks } from '../EcosystemCrossLinks'
import { CoreCards, Decklist, FlexSlots } from './DeckCards'
import { DeckCompletion } from './DeckCompletion'
import { DeckHero } from './DeckHero'
import { BenchmarkInsights, DeckMarketplace, DeckSnapshot, RelatedDecks } from './DeckSignals'
import { type DeckView, viewDeck } from './deck-view'

/**
 * Gives typed access to the route's params by its path, so the route's own module need not be
 * imported here.
 */
const route = getRouteApi('/deck/$game/$slug')

export function DeckPage() {
  const { game, slug } = route.useParams()
  const { data: deck, isError, refetch } = useQuery(publicDeckQuery(slug))
  // The && passes undefined and null through unchanged, and the checks below depend on that
  // difference: undefined means no data yet, null means that the query answered without a deck.
  const view = useMemo(() => deck && viewDeck(deck, game), [deck, game])
  // Stored here, since the components below unmount while a related deck loads.
  const [owned, setOwned] = useState<OwnedTally>(new Map())
  const [isShowingMissing, setShowingMissing] = useState(false)

  // The error counts only while there is no data, so a failed refetch leaves a loaded deck on the
  // page. These returns must stay below all hooks, since React needs the same hooks on each
  // render.
  if (view === undefined) return isError ? <QueryError onRetry={refetch} /> : <DeckLoading />
  if (view === null) return <DeckGone />
  return (
    <>
      <div className="-mt-4">
        <EcosystemBreadcrumbs
          items={[
            { label: 'Meta', to: '/meta' },
            { label: `${gameLabel(game)} Decks`, to: '/meta', search: { tab: 'decks' } },
            { label: view.deck.name },
          ]}
        />
      </div>
      <EcosystemCrossLinks items={listCrossLinks(view)} className="mb-4" />
      <DeckHero {...view} />
      <DeckSnapshot {...view} />
      <DeckCompletion
        view={view}
        owned={owned}
        onAdjust={(row, delta) => setOwned((before) => adjustOwned(before, row, delta))}
        isShowingMissing={isShowingMissing}
        onToggleMissing={() => setShowingMissing(!isShowingMissing)}
      />
      <Decklist {...view} />
      <CoreCards {...view} />
      <FlexSlots {...view} />
      <RelatedDecks {...view} />
      <BenchmarkInsights {...view} />
      <DeckMarketplace {...view} />
      <SourceNote>
        Deck signals derived from public, benchmarked, and community-published Holvane builds.
        <br />
        {gameLabel(game)} · {view.deck.leader_name}
      </SourceNote>
    </>
  )
}

/**
 * The leader's link needs both a One Piece deck and a leader code, as cardPage is built from the
 * code. The listings search uses the code if there is one, else the leader's name, so a null or
 * empty code still gives a query.
 */
function listCrossLinks({ deck, game, isOnePiece }: DeckView): EcosystemCrossLink[] {
  const { leader_code: code, leader_name: leader } = deck
  // Search params spell the game with an underscore, unlike the hyphen in view.game. This value
  // follows the deck's format, while view.game follows the URL.
  const marketGame = isOnePiece ? 'one_piece' : 'pokemon'
  return [
    ...(isOnePiece && code
      ? [{ label: 'View Leader Card', icon: CrownIcon, ...cardPage(game, code, leader) }]
      : []),
    {
      label: 'View Listings',
      icon: PackageIcon,
      to: '/browse',
      search: { game: marketGame, q: code || leader },
    },
    {
      label: 'View Archetype Meta',
      icon: FlameIcon,
      to: '/meta',
      search: { game: marketGame, archetype: leader },
    },
  ]
}

function DeckLoading() {
  return (
    <div role="status" aria-label="Loading deck" className="grid gap-4">
      <Skeleton className="h-18" />
      <Skeleton className="h-84" />
      <Skeleton className="h-72" />
    </div>
  )
}

/**
 * Has its own plain breadcrumb, since there is no deck here to take a name from.
 */
function DeckGone() {
  return (
    <>
      <nav aria-label="Breadcrumb" className="-mt-4 mb-2 flex items-center gap-2 text-ink-faint text-sm">
        <Link to="/meta" className="flex min-h-11 items-center gap-1.5 hover:text-ink">
          <ArrowLeftIcon aria-hidden className="size-4" />
          Meta
        </Link>
        <span aria-hidden>/</span>
        <span>Decks</span>
      </nav>
      <EcoEmpty
        title="This deck is no longer in the Holvane public ecosystem."
        hint="It may have been unpublished, set to private, or removed. Public decks only — private drafts are excluded."
        action={
          <Button variant="main" asChild>
            <Link to="/meta">Back to Meta</Link>
          </Button>
        }
      />
    </>
  )
}
