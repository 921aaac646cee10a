/*
 * Renders three separate sections about one deck: figure tiles with a cost curve and color spread,
 * the cards grouped by kind, and the results of earlier test hands. The first two work from the
 * deck they receive, while the third loads its own record by deck id. They share no state, so each
 * can be placed or left out without the others.
 */
import { useMemo } from 'react'
import { EmptyLine } from '@/components/ui/empty-line'
import { Section } from '@/components/ui/section'
import { pluralize } from '@/lib/base/pluralize'
import { type DeckCards, groupEntries, offColorEntries, totalMain } from '@/lib/decks/deck'
import { computeDeckStats, formatAvgCost } from '@/lib/decks/deck-stats'
import { formatShare, timeAgo } from '@/lib/decks/deck-wording'
import { loadTesting } from '@/lib/decks/hand-test/testing-history'
import { countCards, type WorkingDeck } from '@/lib/decks/working-deck'
import { Caption } from '../Caption'
import { DeckRow } from '../DeckRow'
import { DeckStatsPanel } from '../DeckStatsPanel'
import { Stats } from '../Stats'

/**
 * Handed to groupEntries for the deck list. The kind of each group is also printed as its heading.
 */
const GROUP_ORDER = ['Character', 'Event', 'Stage', 'Other', 'Unknown'] as const

/**
 * Takes the number of off-color cards ready-made, whereas ProfileDeckList works out the off-color
 * entries itself, so a caller that shows both must count by the same rule.
 */
export function ProfileStats({ deck, offColor }: { deck: DeckCards; offColor: number }) {
  // The color pairs are copied into a new array before sorting, because sort reorders in place and
  // would otherwise change the stats. The largest count comes first: 4 and 10 are shown as 10, 4.
  const stats = computeDeckStats(deck.entries)
  return (
    <Section title="Stats">
      <DeckStatsPanel
        tiles={[
          ['Avg cost', formatAvgCost(stats)],
          ['Characters', stats.counts.Character],
          ['Events', stats.counts.Event],
          ['Stages', stats.counts.Stage],
          ['1k counter', stats.counter1k],
          ['2k counter', stats.counter2k],
          ['No counter', stats.noCounter],
          ['Off-color', offColor],
        ]}
        curve={stats.curve}
        showsEmptyCosts
        colorsTitle="Color spread"
        colors={[...stats.colors].sort(([, a], [, b]) => b - a)}
      />
    </Section>
  )
}

/**
 * The empty line and the unmatched text depend on separate conditions, so a deck with no matched
 * cards can show both. The unmatched text keeps its line breaks through whitespace-pre-line.
 */
export function ProfileDeckList({ deck }: { deck: WorkingDeck }) {
  // Rows are marked with includes, which compares objects by identity. The entries returned here
  // and those in the groups must therefore be the same objects; equal copies would leave every row
  // unmarked.
  const offColor = offColorEntries(deck)
  return (
    <Section title="Deck list">
      {countCards(deck) === 0 && <EmptyLine>No cards in this deck yet.</EmptyLine>}
      {groupEntries(deck.entries, GROUP_ORDER).map((group) => (
        <div key={group.kind} className="mt-3">
          <Caption className="flex justify-between">
            <span>{group.kind}</span> <span>{pluralize(totalMain(group), 'card')}</span>
          </Caption>
          <ul className="mt-1.5 grid gap-1.5 sm:grid-cols-2">
            {group.entries.map((entry) => (
              <DeckRow key={entry.card.cardCode} entry={entry} isOffColor={offColor.includes(entry)}>
                <span className="price pr-2">×{entry.qty}</span>
              </DeckRow>
            ))}
          </ul>
        </div>
      ))}
      {deck.unreadList && (
        <div className="mt-3">
          <Caption>Not matched to cards yet</Caption>
          <p className="mt-1.5 whitespace-pre-line">{deck.unreadList}</p>
        </div>
      )}
    </Section>
  )
}

/**
 * Without a lastTestedAt the hint is shown, even if a history record exists. A missing average
 * becomes a dash, and 7.456 is shown as 7.46.
 */
export function TestingHistory({ deckId }: { deckId: string }) {
  // Loaded again only when deckId changes, not on each render.
  const history = useMemo(() => loadTesting(deckId), [deckId])
  return (
    <Section title="Testing history">
      {history?.lastTestedAt ? (
        <Stats
          className="grid-cols-3 sm:grid-cols-5"
          stats={[
            ['Last tested', timeAgo(history.lastTestedAt)],
            ['Avg score', typeof history.avgScore === 'number' ? history.avgScore.toFixed(2) : '—'],
            ['Strong %', formatShare(history.strongPct)],
            ['Playable %', formatShare(history.playablePct)],
            ['Brick %', formatShare(history.brickPct)],
          ]}
        />
      ) : (
        <EmptyLine>No testing history yet. Run Test Hands to start tracking opening stats.</EmptyLine>
      )}
    </Section>
  )
}
