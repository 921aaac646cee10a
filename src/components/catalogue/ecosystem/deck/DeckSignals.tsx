/*
 * Four sections that tell what can be derived from the deck: a snapshot, related decks, a short
 * list of insights and a way to the marketplace. All read the deck from the shared view and fetch
 * nothing themselves. The list of related decks feeds three of them, so an empty list changes the
 * snapshot, the related section and the insights together, each with its own wording.
 */
import { Link } from '@tanstack/react-router'
import { CrownIcon, LinkIcon, ShoppingCartIcon, SparklesIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { FactBadges } from '@/components/catalogue/card-database/facts'
import { Button } from '@/components/ui/button'
import { HScroll } from '@/components/ui/h-scroll'
import { Panel } from '@/components/ui/panel'
import { cn } from '@/lib/base/cn'
import { formatDate } from '@/lib/base/format-date'
import { pluralize } from '@/lib/base/pluralize'
import { DeckTile } from '../DeckTile'
import { EcoEmpty, EcoSection } from '../EcoSection'
import type { DeckView } from './deck-view'

/**
 * Only the first four related decks fit in the box, in the order in which they arrive; with seven,
 * the last three appear only in RelatedDecks. The coverage line sets the resolved cards against
 * deck.unique, and the warning about unknown codes shows only if there are some.
 */
export function DeckSnapshot({ deck }: DeckView) {
  const { related, cards, unknownCodes, tags } = deck
  return (
    <EcoSection
      icon={CrownIcon}
      title="Meta Snapshot"
      subtitle="What we can derive from the Holvane ecosystem"
    >
      <div className="grid grid-cols-2 gap-2">
        <SnapshotBox title="Related Public Decks">
          {related.slice(0, 4).map(({ id, leader_name, shared }) => (
            <p key={id} className="flex gap-1">
              <span className="truncate">{leader_name}</span>
              <span className="shrink-0 text-ink-faint">· ×{shared}</span>
            </p>
          ))}
          {related.length === 0 && <p>Still gathering benchmark signals.</p>}
        </SnapshotBox>
        <SnapshotBox title="Coverage">
          <p>
            {cards.length} of {deck.unique} cards resolved from Holvane's database.
          </p>
          {unknownCodes.length > 0 && (
            <p className="text-warn">
              {pluralize(unknownCodes.length, 'code')} pending sync with Bandai metadata.
            </p>
          )}
        </SnapshotBox>
        <SnapshotBox title="Tags" className="col-span-2">
          {tags.length > 0 ? <FactBadges facts={tags} /> : <p>No tags on this public deck yet.</p>}
        </SnapshotBox>
      </div>
    </EcoSection>
  )
}

function SnapshotBox({
  title,
  className,
  children,
}: {
  title: string
  /**
   * Lets a box change its place in the grid: the tags box passes col-span-2 to fill both columns.
   */
  className?: string
  children: ReactNode
}) {
  return (
    <Panel className={cn('grid grid-cols-1 content-start gap-1 text-ink-soft text-sm', className)}>
      <h3 className="text-ink text-sm">{title}</h3>
      {children}
    </Panel>
  )
}

/**
 * Each tile gets the game and isOnePiece of the deck on this page, not values worked out from the
 * related deck. This holds as long as related decks belong to the same game. The footer shows the
 * `shared` number that came with each deck.
 */
export function RelatedDecks({ deck, game, isOnePiece }: DeckView) {
  return (
    <EcoSection
      icon={LinkIcon}
      title="Related Public Decks"
      subtitle="Builds sharing the most cards with this deck"
    >
      {deck.related.length === 0 ? (
        <EcoEmpty
          title="Still gathering ecosystem signals."
          hint="Related decks will appear as more public builds are published to Holvane."
        />
      ) : (
        <HScroll>
          {deck.related.map((other) => (
            <DeckTile
              key={other.id}
              game={game}
              deck={other}
              isOnePiece={isOnePiece}
              footer={['Shared', `×${other.shared}`]}
            />
          ))}
        </HScroll>
      )}
    </EcoSection>
  )
}

/**
 * Uses counts and a date that the deck already carries. With no related decks, the second line
 * calls the archetype emerging instead of reporting zero shared decks.
 */
export function BenchmarkInsights({ deck }: DeckView) {
  return (
    <EcoSection icon={SparklesIcon} title="Benchmark Insights" subtitle="Holvane ecosystem signals">
      <Panel asChild className="grid gap-1.5 text-ink-soft text-md">
        <ul>
          <li>
            {deck.unique} unique entries · {deck.total} total cards in this public build.
          </li>
          <li>
            {deck.related.length === 0
              ? 'Emerging archetype in Holvane — no related public builds yet.'
              : `Shares cards with ${pluralize(deck.related.length, 'other public Holvane deck')}.`}
          </li>
          <li>Last updated {formatDate(deck.updated_at)}.</li>
        </ul>
      </Panel>
    </EcoSection>
  )
}

/**
 * The deck's name is part of the button's label, so the button has wrap-anywhere to let a long
 * name break instead of overflowing on narrow screens.
 */
export function DeckMarketplace({ deck }: DeckView) {
  return (
    <EcoSection
      icon={ShoppingCartIcon}
      title="Marketplace"
      subtitle="Browse listings from real Holvane sellers"
    >
      <Panel className="grid grid-cols-1 gap-3">
        <p className="text-ink-soft text-md">
          Holvane is a player-to-player marketplace — listings come from individual sellers, not centralized
          inventory.
        </p>
        <Button variant="main" asChild className="wrap-anywhere">
          <Link to="/browse">Browse listings for {deck.name}</Link>
        </Button>
      </Panel>
    </EcoSection>
  )
}
