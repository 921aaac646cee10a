// The report cards of two audits: one flags games with suspicious results, the other games with a faulty deck
// setup.
import { ShieldCheckIcon, TriangleAlertIcon } from 'lucide-react'
import { memo, type ReactNode } from 'react'
import { Block, Toned } from '@/components/audits/frame/blocks'
import { ReportCard } from '@/components/audits/frame/ReportCard'
import { table } from '@/components/audits/frame/table'
import { Badge } from '@/components/ui/badge'
import { type Column, type Columns, column } from '@/lib/audits/frame/column'
import {
  DECKINIT_FLAG_LABELS,
  type DeckInitReport,
  type DeckInitSide,
  type DeckMeta,
} from '@/lib/audits/simulation-analytics/deck-init'
import { fmt } from '@/lib/audits/simulation-analytics/figures'
import {
  FLAG_LABELS,
  type GameIntegrityReport,
  type GameIntegrityRow,
} from '@/lib/audits/simulation-analytics/game-integrity'
import { formatDateTime } from '@/lib/base/format-date'
import { figureTable } from '../figure-table'

/**
 * The one field that the rows of both audits share. It lets a single column and a single test
 * serve both tables.
 */
type Flagged = { flags: string[] }

/**
 * Both cards hand this to `table` to tell which rows are flagged. An empty list means the row has
 * no flags.
 */
const isFlagged = ({ flags }: Flagged) => flags.length > 0

/**
 * The flag text is also the React key, so a flag must not occur twice in the same row. A row
 * without flags gets an empty cell.
 */
const FLAGS_COLUMN: Column<Flagged> = column.view(({ flags }) =>
  flags.length === 0
    ? null
    : flags.map((flag) => (
        <Badge key={flag} tone="bad" className="me-1">
          {flag}
        </Badge>
      )),
)

/**
 * A plain string or a name given to `column.count` reads that field of the row. Figures nested
 * under `player` or `enemy` need a function instead. Life and deck cells join start and end, so a
 * player who falls from 5 life to 0 shows as 5→0.
 */
const GAME_COLUMNS: Columns<GameIntegrityRow> = {
  '#': column.count('index'),
  Winner: 'winner',
  'Loss cause': 'lossCause',
  Turns: column.count('turns'),
  'P life': column.count(({ player }) => `${player.startingLife}→${player.endingLife}`),
  'E life': column.count(({ enemy }) => `${enemy.startingLife}→${enemy.endingLife}`),
  'P deck': column.count(({ player }) => `${player.startingDeck}→${player.endingDeck}`),
  'E deck': column.count(({ enemy }) => `${enemy.startingDeck}→${enemy.endingDeck}`),
  'P drawn': column.count(({ player }) => player.cardsDrawn),
  'E drawn': column.count(({ enemy }) => enemy.cardsDrawn),
  'Atk dec': column.count('attacksDeclared'),
  'Atk exec': column.count('attacksExecuted'),
  'vs L': column.count('attacksOnLeader'),
  'vs C': column.count('attacksOnCharacter'),
  'Life dmg': column.count('lifeDamageDealt'),
  Cntr: column.count('lifeDamagePreventedByCounter'),
  Blk: column.count('lifeDamagePreventedByBlocker'),
  'DON spent': column.count('totalDonSpent'),
  Flags: FLAGS_COLUMN,
}

/**
 * Describes a deck as a whole, not a game. A null or undefined `leaderId` becomes a dash in the
 * bad tone, so a deck without a leader stands out from one whose leader is known.
 */
const COMPOSITION_COLUMNS: Columns<DeckMeta & { side: string }> = {
  Side: 'side',
  Deck: column.prose('deckName', { isBold: true }),
  Cards: column.count('expectedCards'),
  Leader: column.view(({ leaderId }) => leaderId ?? <Toned tone="bad">—</Toned>, { isMonospace: true }),
  Chars: column.count('characterCount'),
  Events: column.count('eventCount'),
  Stages: column.count('stageCount'),
  Unknown: column.count('unknownCount'),
}

/**
 * A row is one side of one game, so the game number occurs twice in the table. `Expected` comes
 * from the deck data nested in the side, while the other counts are fields of the row itself.
 * Keeping `Deck remain` next to `Computed` lets a reader compare the two figures directly.
 */
const SETUP_COLUMNS: Columns<DeckInitSide & { index: number }> = {
  '#': column.count('index'),
  Side: column.text(({ side }) => side.toUpperCase(), { tone: 'neutral' }),
  Expected: column.count(({ meta }) => meta.expectedCards),
  Life: column.count('lifeAssigned'),
  'Hand init': column.count('initialHandSize'),
  'Hand mull': column.count('postMulliganHandSize'),
  'Hand final': column.count('finalHandSize'),
  'Deck remain': column.count('remainingDeck'),
  Computed: column.count('computedRemaining', { tone: 'neutral' }),
  Flags: FLAGS_COLUMN,
}

/**
 * Shows the averages first, then the count of each flag, then the games one by one. As it is
 * memoised, it renders again only for a different `report` object, so a changed report must be a
 * new object and not the old one altered in place.
 */
export const GameIntegrityCard = memo(function GameIntegrityCard({
  report,
}: {
  report: GameIntegrityReport
}) {
  // The averages, flag counts and number of flagged games are taken from `totals` as they are.
  // Nothing is counted again from `report.games`, so the two must agree when the report is built.
  const { totals } = report
  return (
    <FlagAuditCard title="Simulation Integrity Audit" report={report} flaggedGames={totals.flaggedGames}>
      {figureTable(
        ['Aggregate', 'Value'],
        {
          'Average turns': fmt(totals.avgTurns),
          'Average attacks declared / game': fmt(totals.avgAttacksDeclared),
          'Average attacks executed / game': fmt(totals.avgAttacksExecuted),
          'Average life damage dealt / game': fmt(totals.avgLifeDamageDealt),
          'Average DON spent / game': fmt(totals.avgDonSpent),
          'Average DON spent / turn (after turn 3)': fmt(totals.avgDonSpentAfterTurn3),
        },
        { label: 'Averages of the audited games' },
      )}
      <FlagCounts title="Impossible-state flags" labels={FLAG_LABELS} counts={totals.flagCounts} />
      {table(report.games, GAME_COLUMNS, { label: 'Audited games', isFlagged })}
    </FlagAuditCard>
  )
})

/**
 * Shows two tables with different kinds of rows: one row for each deck, then one for each side of
 * each game. Memoised like the card above, so it too relies on a new object for a changed report.
 */
export const DeckInitCard = memo(function DeckInitCard({ report }: { report: DeckInitReport }) {
  // The report holds one set of deck data for each side, not for each game, so this table has two
  // rows however many games were run.
  const decks = [
    { side: 'PLAYER', ...report.playerMeta },
    { side: 'ENEMY', ...report.enemyMeta },
  ]
  // Each game becomes two neighbouring rows with the same `index`, the player's first, so 100
  // games give 200 rows. Flags belong to a side: if just the enemy's setup is flagged, the
  // player's row of that game stays unmarked.
  const sides = report.games.flatMap(({ index, player, enemy }) => [
    { index, ...player },
    { index, ...enemy },
  ])
  return (
    <FlagAuditCard title="Deck Initialization Audit" report={report} flaggedGames={report.flaggedGames}>
      {table(decks, COMPOSITION_COLUMNS, { title: 'Before game start — deck composition' })}
      <FlagCounts title="Initialization flags" labels={DECKINIT_FLAG_LABELS} counts={report.flagCounts} />
      {table(sides, SETUP_COLUMNS, { label: 'Setup of each game', isFlagged })}
    </FlagAuditCard>
  )
})

type FlagAuditCardProps = {
  title: string
  /**
   * Names just the fields that the header prints, so the reports of both audits fit without a
   * common base type.
   */
  report: { ts: number; totalGames: number; matchupLabel: string }
  /**
   * Passed apart from `report` because the two audits keep it in different places: one under
   * `totals`, the other on the report itself.
   */
  flaggedGames: number
  children: ReactNode
}

/**
 * The frame that both cards share. The badge turns bad from the first flagged game on and is
 * neutral at 0.
 */
function FlagAuditCard({ title, report, flaggedGames, children }: FlagAuditCardProps) {
  return (
    <ReportCard
      title={title}
      icon={ShieldCheckIcon}
      description={`${formatDateTime(report.ts)} · ${report.totalGames} games · ${report.matchupLabel}`}
      badges={<Badge tone={flaggedGames > 0 ? 'bad' : 'neutral'}>{flaggedGames} flagged</Badge>}
    >
      {children}
    </ReportCard>
  )
}

type FlagCountsProps = {
  title: string
  /**
   * Decides which flags are listed and in what order. A flag that has a count but no label here is
   * not shown.
   */
  labels: Record<string, string>
  /**
   * May lack flags that did not occur.
   */
  counts: Partial<Record<string, number>>
}

/**
 * Goes through the labels, not the counts, so a flag that did not occur is still listed. With
 * labels for two flags and a count of 3 for the first alone, the list shows 3 in the bad tone and
 * 0 in the neutral one.
 */
function FlagCounts({ title, labels, counts }: FlagCountsProps) {
  return (
    <Block title={title} icon={TriangleAlertIcon}>
      <ul className="grid grid-cols-1 gap-1.5 text-sm">
        {Object.entries(labels).map(([flag, label]) => (
          <li key={flag} className="flex items-center justify-between gap-3">
            {label}
            <Badge tone={counts[flag] ? 'bad' : 'neutral'}>{counts[flag] ?? 0}</Badge>
          </li>
        ))}
      </ul>
    </Block>
  )
}
