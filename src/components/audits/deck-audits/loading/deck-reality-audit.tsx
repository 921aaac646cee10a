/*
 * Shows which cards each starter deck puts into the simulator, by zone, and whether the resolved
 * leader is the declared one. The build function returns decks already dealt into leader, hand and
 * life, plus a top50 list. The screen draws a block per deck from those lists, while the CSV takes
 * its rows from loadingOrder. The shared card columns keep the code, name, type and source cells
 * alike across the tables.
 */
import { Block, Note, Toned } from '@/components/audits/frame/blocks'
import { table } from '@/components/audits/frame/table'
import { Badge } from '@/components/ui/badge'
import {
  buildDeckReality,
  countWrongLeaders,
  DECK_REALITY_AUDIT_STORAGE_KEY,
  type DeckRealityAudit,
  type DeckRealityDeck,
  loadDeckReality,
  loadingOrder,
  type RealityCard,
  writeSourceMix,
} from '@/lib/audits/deck-audits/loading/deck-reality'
import { success, warning } from '@/lib/audits/frame/audit'
import { type Columns, column } from '@/lib/audits/frame/column'
import { csvTable } from '@/lib/audits/frame/csv'
import { acrossDecks, defineDeckAudit, reportFiles } from '../deck-audit'
import { DeckBlock, Generated, Panes, sourceBadge } from '../deck-blocks'
import { deckColumn } from '../deck-columns'

/**
 * Needs a tone for every zone a card can have, since zoneBadge looks the zone up directly and has
 * no fallback.
 */
const ZONE_TONES = { leader: 'gold', hand: 'violet', life: 'neutral', deck: 'neutral' } as const

const zoneBadge = ({ zone }: RealityCard) => <Badge tone={ZONE_TONES[zone]}>{zone}</Badge>

/**
 * Carries no zone column because the hand and life tables name their zone in the title. The top 50
 * table mixes zones and adds one in front.
 */
const CARD_COLUMNS: Columns<RealityCard> = {
  Code: deckColumn.code('code'),
  Name: column.name('name'),
  Type: 'type',
  Source: deckColumn.source((card) => card.source),
}

/**
 * The count in the title is the length of the list, so an opening hand of 5 reads "Opening hand
 * (5)" and an empty one reads "(0)" above a dash.
 */
const zoneTable = (title: string, cards: RealityCard[]) =>
  table(cards, CARD_COLUMNS, { title: `${title} (${cards.length})`, empty: '—' })

function Leader({ deck: { leader, leaderMatchesDeclared, declaredLeaderCode } }: { deck: DeckRealityDeck }) {
  // A missing leader is a result to report, not an error. Returning here also narrows leader to a
  // present card, which the lines below depend on.
  if (!leader) return <Toned tone="bad">No LEADER card resolved by the simulator pipeline.</Toned>
  return (
    <div className="flex flex-wrap items-center gap-2 text-sm">
      {zoneBadge(leader)}
      <code className="text-xs">{leader.code}</code>
      {leader.name}
      <Badge>{leader.type || '—'}</Badge>
      {sourceBadge(leader.source)}
      {!leaderMatchesDeclared && <Badge tone="bad">≠ declared {declaredLeaderCode}</Badge>}
    </div>
  )
}

/**
 * The four sources in the facts line appear as one O/B/E/N mix, so the order writeSourceMix uses
 * has to match that label. The spread of CARD_COLUMNS comes last to keep rank and zone at the left
 * of the table.
 */
function DealtDeck({ deck }: { deck: DeckRealityDeck }) {
  return (
    <DeckBlock
      name={deck.deckName}
      id={deck.deckId}
      facts={`Declared leader: ${deck.declaredLeaderCode} (${deck.declaredLeaderName}) · Deck size: ${deck.deckSize} · Total loaded: ${deck.totalLoaded} · Sources O/B/E/N: ${writeSourceMix(deck)}`}
    >
      <Block title="Simulator leader">
        <Leader deck={deck} />
      </Block>
      <Panes>
        {zoneTable('Opening hand', deck.hand)}
        {zoneTable('Life cards', deck.life)}
      </Panes>
      {table(
        deck.top50,
        { '#': column.rank(), Zone: column.view(zoneBadge), ...CARD_COLUMNS },
        { title: 'Top 50 cards loaded into simulator (leader → hand → life → deck)' },
      )}
    </DeckBlock>
  )
}

const files = reportFiles<DeckRealityAudit>('deck-reality', {
  // Writes one row for each card that loadingOrder returns, with its uid, so repeated copies of a
  // code remain separate rows instead of being merged into a quantity.
  csv: ({ decks }) =>
    csvTable(acrossDecks(decks, loadingOrder), {
      deck_id: 'deckId',
      deck_name: 'deckName',
      zone: 'zone',
      uid: 'uid',
      code: 'code',
      name: 'name',
      type: 'type',
      source: 'source',
    }),
})

export const deckRealityAudit = defineDeckAudit({
  button: { label: 'Audit Actual Simulator Deck', busy: 'Auditing…' },
  storageKey: DECK_REALITY_AUDIT_STORAGE_KEY,
  load: loadDeckReality,
  build: buildDeckReality,
  lists: ['decks'],
  // Counts decks whose leader is wrong, using the shared helper. With 1 wrong leader in 8 decks
  // the toast warns with 1/8; success needs a count of exactly 0.
  toast({ decks }) {
    const wrong = countWrongLeaders(decks)
    return wrong === 0
      ? success(`Deck Reality: ${decks.length} decks loaded · leaders match declared`)
      : warning(
          `Deck Reality: ${wrong}/${decks.length} decks loaded with a leader that differs from the declared leader_code`,
        )
  },
  failureText: 'Deck reality audit failed',
  files,

  title: 'Audit Actual Simulator Deck',
  description: () => (
    <>
      Feeds each starter deck through the live <code>parseDeckList → resolveDeck</code> pipeline (the same one
      the AI Test Runner uses) and reports the resolved SimCards that actually enter the simulator:{' '}
      <b>leader</b>, <b>opening hand</b>, <b>life cards</b>, and the rest of the <b>deck</b>. Each card shows
      its resolved Code / Name / Type and the data source the resolver pulled it from (override → backend →
      external). Read-only — no gameplay, deck files, validation tool, or external API are modified.
    </>
  ),
  // The summary goes first and the decks follow in report order. The deckId key must be unique, as
  // it tells React which block belongs to which deck.
  screen: (report) => (
    <>
      <Note>{report.summary}</Note>
      {report.decks.map((deck) => (
        <DealtDeck key={deck.deckId} deck={deck} />
      ))}
      <Generated report={report} />
    </>
  ),
})
