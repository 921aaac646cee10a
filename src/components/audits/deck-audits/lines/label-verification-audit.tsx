/*
 * Compares the labels in the starter decks with the names their codes resolve to, and offers
 * corrected decklists. One report feeds the screen, the toast, the CSV and the text file: its rows
 * are single entries, and perDeck holds the totals and the corrected list of each deck. The screen
 * keeps a single piece of state, whether matching rows are shown, and the files do not depend on
 * it.
 */
import { ChartColumnIcon } from 'lucide-react'
import { useState } from 'react'
import { Block, Note, RawText, Toned } from '@/components/audits/frame/blocks'
import { ReportCard } from '@/components/audits/frame/ReportCard'
import { table } from '@/components/audits/frame/table'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { STARTER_DECKS_FILE } from '@/lib/audits/deck-audits/code-locations'
import {
  buildLabelVerification,
  loadLabelVerification,
  STARTER_LABEL_VERIFY_STORAGE_KEY,
  type StarterLabelAudit,
  type StarterLabelRow,
  writeCorrectedLists,
} from '@/lib/audits/deck-audits/lines/label-verification'
import { success, warning } from '@/lib/audits/frame/audit'
import { type Columns, column } from '@/lib/audits/frame/column'
import { csvTable } from '@/lib/audits/frame/csv'
import type { Tone } from '@/lib/audits/frame/tone'
import { defineDeckAudit, localTime, reportFiles } from '../deck-audit'
import { badIfAny, DeckBlock, Panes } from '../deck-blocks'
import { deckColumn } from '../deck-columns'

/**
 * Used for the button, the headings and the warning toast. The hint in the empty card spells out
 * the same words by hand, so it has to be changed together with this constant.
 */
const TITLE = 'Verify Starter Deck Labels'

/**
 * The Status column looks a badge up by row.status without a fallback, so a new status needs an
 * entry here. Sharing one element between many rows works because React elements are immutable.
 */
const STATUS_BADGES = {
  match: <Badge tone="good">Match</Badge>,
  mismatch: <Badge tone="bad">Mismatch</Badge>,
  unresolved: <Badge>Unresolved</Badge>,
}

const ENTRY_COLUMNS: Columns<StarterLabelRow> = {
  // Marks the leader's row within the deck name, so a deck called Red reads "Red (L)" there. The
  // CSV keeps role as a column of its own.
  Deck: (row) => (row.role === 'leader' ? `${row.deckName} (L)` : row.deckName),
  Code: deckColumn.code('code'),
  Label: column.name('label'),
  'Resolved Name': column.name('resolvedName'),
  Type: 'resolvedType',
  Status: column.view((row) => STATUS_BADGES[row.status]),
  Suggestion: column.prose('suggestion'),
}

/**
 * Draws zero as plain neutral text, so a badge appears only for decks that have something to look
 * at. The tone applies to counts above zero.
 */
const countBadge = (count: number, tone: Tone) =>
  count > 0 ? <Badge tone={tone}>{count}</Badge> : <Toned tone="neutral">0</Toned>

function Labels({ report: { rows, perDeck } }: { report: StarterLabelAudit }) {
  // Starts with the matching rows hidden. The choice lives in this component, so it is gone once
  // the component unmounts.
  const [showsAll, setShowsAll] = useState(false)
  // Keeps unresolved rows as well as mismatches. Of 50 rows with 45 matches, 2 mismatches and 3
  // unresolved, the first view lists 5. The totals by deck and the corrected lists below ignore
  // this filter.
  const shown = showsAll ? rows : rows.filter((row) => row.status !== 'match')
  return (
    <>
      <Button variant="ghost" size="sm" className="justify-self-start" onClick={() => setShowsAll(!showsAll)}>
        {showsAll ? 'Hide matching rows' : 'Show all rows'}
      </Button>
      {table(
        perDeck,
        {
          Deck: column.name('deckName'),
          Entries: column.count('total'),
          Mismatches: column.view((deck) => countBadge(deck.mismatches, 'bad'), { align: 'end' }),
          Unresolved: column.view((deck) => countBadge(deck.unresolved, 'neutral'), { align: 'end' }),
        },
        { title: 'Mismatches by deck' },
      )}
      {table(shown, ENTRY_COLUMNS, {
        title: showsAll
          ? `Entries (${shown.length})`
          : `Entries (${shown.length} — mismatches & unresolved only)`,
      })}
      <Block title="Corrected decklists">
        <Panes>
          {perDeck.map((deck) => (
            <DeckBlock
              key={deck.deckId}
              name={deck.deckName}
              facts={`Leader: ${deck.correctedLeaderName} · ${deck.mismatches} fixes · ${deck.unresolved} unresolved`}
            >
              <RawText wraps>{deck.correctedList}</RawText>
            </DeckBlock>
          ))}
        </Panes>
      </Block>
    </>
  )
}

/**
 * A separate constant because the audit spreads these files into a longer array, next to the text
 * file with its own writer.
 */
const csvFiles = reportFiles<StarterLabelAudit>('starter-deck-label-verify', {
  labelPrefix: 'Export ',
  // Takes the rows straight from the report, so matching entries are exported even while the
  // screen hides them.
  csv: ({ rows }) =>
    csvTable(rows, {
      deck: 'deckName',
      role: 'role',
      qty: 'qty',
      code: 'code',
      label: 'label',
      resolved_name: 'resolvedName',
      resolved_type: 'resolvedType',
      status: 'status',
      suggestion: 'suggestion',
    }),
})

export const labelVerificationAudit = defineDeckAudit({
  button: { label: TITLE, busy: 'Verifying…', isPrimary: true },
  storageKey: STARTER_LABEL_VERIFY_STORAGE_KEY,
  load: loadLabelVerification,
  build: buildLabelVerification,
  lists: ['rows', 'perDeck'],
  // Success here means that the check ran, not that the labels are right: 200 entries with 4
  // mismatches still give a success toast, and the text carries the counts. A silence message
  // takes the place of the counts and turns the toast into a warning.
  toast: ({ totalEntries, totalMismatches, totalUnresolved, silence }) =>
    silence
      ? warning(`${TITLE}: ${silence}`)
      : success(
          `Verified ${totalEntries} entries — ${totalMismatches} mismatches, ${totalUnresolved} unresolved`,
        ),
  failureText: 'Starter deck verification failed',
  files: [
    ...csvFiles,
    {
      label: 'Download corrected decklists',
      extension: 'txt',
      // The time comes from the report and not from the moment of the click, so saving one report
      // twice gives the same name, and the name tells which run the lists belong to.
      name: (report) => `starter-decks-corrected-${report.generatedAt}`,
      write: writeCorrectedLists,
    },
  ],

  title: TITLE,
  empty: (
    <ReportCard
      title={TITLE}
      icon={ChartColumnIcon}
      description={
        <>
          Cross-checks every card code in <code>{STARTER_DECKS_FILE}</code> against the official DOZAD API and
          flags label mismatches. Read-only — does not modify deck files, the resolver, or gameplay.
        </>
      }
    >
      <Note tone="neutral">
        Click <b>Verify Starter Deck Labels</b> to run.
      </Note>
    </ReportCard>
  ),
  // Needs a report, unlike the card under empty, which has to do without one. A silence message is
  // added after the counts here, whereas in the toast it replaces them.
  description: (report) => (
    <>
      Generated {localTime(report)} · {report.totalEntries} entries ·{' '}
      <Toned tone={badIfAny(report.totalMismatches)}>{report.totalMismatches} mismatches</Toned> ·{' '}
      {report.totalUnresolved} unresolved
      {report.silence && <Toned tone="warn"> · {report.silence}</Toned>}
    </>
  ),
  screen: (report) => <Labels report={report} />,
})
