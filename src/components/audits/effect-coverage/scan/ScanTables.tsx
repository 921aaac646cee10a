/*
 * Splits one scan into report cards for manual choices, unsupported cards, keyword cards, missing
 * effect families and skipped cards. Rows come from the scan's card list by status, or straight
 * from its separate lists, and each group that is shown goes through `table`, which cuts it to a
 * cap. The titles count the whole group, so 1200 unsupported cards give a title with 1200 above
 * 500 rows.
 */
import { memo } from 'react'
import { ReportCard } from '@/components/audits/frame/ReportCard'
import { table } from '@/components/audits/frame/table'
import { Badge } from '@/components/ui/badge'
import { STATUS_COLOR, STATUS_LABEL } from '@/lib/audits/effect-coverage/automation-status'
import type { CardScanResult, MissingFamily, SkippedCard } from '@/lib/audits/effect-coverage/scan-schema'
import { type ShownScan, withStatus } from '@/lib/audits/effect-coverage/shown-scan'
import { type Columns, column } from '@/lib/audits/frame/column'

/**
 * The leading columns that the card tables share. `table` takes the column order from the key
 * order, so this has to be spread first to keep the code in the sticky first column.
 */
const CARD = {
  Code: column.code('code'),
  Name: column.view(({ name }) => <div className="whitespace-normal">{name}</div>),
} satisfies Columns<SkippedCard>
/**
 * One column under two headings: for keyword cards, the same `reason` field is shown as the
 * keywords detected.
 */
const reason = column.prose<SkippedCard>('reason', { tone: 'neutral' })

/** Memoised: it can have over a thousand rows, and every step of a run's progress re-renders the panel. */
export const ScanTables = memo(function ScanTables({ scan }: { scan: ShownScan }) {
  const manual = withStatus(scan.cards, 'manual')
  const unsupported = withStatus(scan.cards, 'unsupported')
  return (
    <>
      <SectionTable title={`Parsed — Choice Required (${manual.length})`} rows={manual} />
      <SectionTable title={`Unsupported Cards (${unsupported.length})`} rows={unsupported} />
      <KeywordCards cards={withStatus(scan.cards, 'supported_keyword')} />
      <MissingFamilies families={scan.missingFamilies} />
      {scan.skipped.length > 0 && (
        <ReportCard title={`Skipped Cards (${scan.skipped.length})`}>
          {table(scan.skipped, { ...CARD, Reason: reason }, { label: 'Skipped Cards', cap: 200 })}
        </ReportCard>
      )}
    </>
  )
})

/**
 * The title is also the table's accessible name. With no rows the card stays and shows the `empty`
 * text, since the filters may have removed them.
 */
function SectionTable({ title, rows }: { title: string; rows: CardScanResult[] }) {
  const status = column.badge<CardScanResult>((card) => STATUS_LABEL[card.status], {
    tone: (card) => STATUS_COLOR[card.status],
  })
  return (
    <ReportCard title={title}>
      {table(
        rows,
        { ...CARD, Set: 'set', Color: 'color', Status: status, Reason: reason },
        { label: title, cap: 500, empty: 'No cards match the current filters.' },
      )}
    </ReportCard>
  )
}

function KeywordCards({ cards }: { cards: CardScanResult[] }) {
  // Unlike the two status tables, this card disappears when its group is empty.
  if (cards.length === 0) return null
  return (
    <ReportCard
      title={`Moved Unsupported → Supported Keyword (${cards.length})`}
      tone="teal"
      badges={<Badge tone="teal">keyword engine handles these</Badge>}
      description={`Showing top 50 of ${cards.length}`}
    >
      {table(
        cards,
        { ...CARD, 'Keyword(s) detected': reason },
        {
          label: 'Supported Keyword cards',
          note: 'Cards whose entire printed effect text reduces to self-contained keyword tags (Blocker / Rush / Double Attack / Banish / Counter). Previously bucketed as Unsupported — now correctly counted under Supported Keyword.',
          cap: 50,
        },
      )}
    </ReportCard>
  )
}

/**
 * Shows just the first sample of a family. Nothing is sorted here, so the order of the list
 * decides which 100 families appear.
 */
function MissingFamilies({ families }: { families: MissingFamily[] }) {
  return (
    <ReportCard title={`Missing Effect Families (${families.length})`}>
      {table(
        families,
        {
          Count: column.badge('count'),
          'Family signature': column.code('family', { look: 'prose' }),
          Sample: column.prose((family) => family.samples[0], { tone: 'neutral' }),
        },
        {
          label: 'Missing Effect Families',
          cap: 100,
          empty: 'None — every clause matched a parser pattern.',
        },
      )}
    </ReportCard>
  )
}
