/*
 * Holds the pieces that several audit reports share: export files, score and fault tiles, a list
 * of causes, notes and a filter box. They take plain values or a report and keep no state of their
 * own; the filter text comes from a context. The number of rows a table may draw is set here too,
 * so that tables and the note about hidden rows agree. Several parts treat an empty run as a case
 * of its own, showing a dash or nothing instead of a good result.
 */
import { ShieldCheckIcon, TriangleAlertIcon } from 'lucide-react'
import { type ReactNode, use } from 'react'
import { Block, Note, RawText } from '@/components/audits/frame/blocks'
import { MetricCard, Tiles } from '@/components/audits/frame/tiles'
import { Input } from '@/components/ui/input'
import { type AuditFile, auditFiles } from '@/lib/audits/frame/audit-files'
import { Tally } from '@/lib/audits/frame/tally'
import { scoreOf } from '@/lib/audits/simulation-integrity/score'
import type { CsvLine } from '@/lib/base/write-csv'
import { FilterContext } from './AuditPanel'

/**
 * Tables that are followed by CapNote must use this as their cap, since the note takes it as the
 * number of rows shown.
 */
export const MAX_ROWS = 500

/**
 * A format that is left out is not passed on to auditFiles. The isDisabled test covers all formats
 * of one call, so formats with different rules need separate calls.
 */
type Exports<Report> = {
  csv?: (report: Report) => CsvLine[]
  json?: (report: Report) => unknown
  isDisabled?: (report: Report) => boolean
}

/** Returns a report's export files, named after the time of the click. */
export function exportsOf<Report>(
  stem: string,
  { isDisabled, ...formats }: Exports<Report>,
): AuditFile<Report>[] {
  return auditFiles<Report>({
    ...formats,
    // A function and not a string, so the clock is read when the name is asked for. A fixed string
    // would give every export of a session the same time.
    name: () => `${stem}-${Date.now()}`,
    csvStyle: { quoting: 'quote-comma-lf' },
    labelPrefix: 'Export ',
  }).map((file) => ({ ...file, isDisabled }))
}

export function ScoreTile({ label, score, grade }: { label: string; score: number | null; grade?: string }) {
  // Checked first, because null < 90 is true in JavaScript and would mark an absent score as bad.
  if (score === null) return <MetricCard label={label} value="—" />
  // Just a full 100 is good. A score from 90 up to 100 has no tone, and anything below 90 is bad,
  // so 99 is plain and 89 is red.
  const tone = score === 100 ? 'good' : score < 90 ? 'bad' : undefined
  return <MetricCard label={label} value={score} suffix={grade ? `/100 · ${grade}` : '/100'} tone={tone} />
}

export function FaultTile({ label, count }: { label: string; count: number }) {
  return count > 0 ? (
    <MetricCard label={label} value={count} tone="bad" icon={TriangleAlertIcon} />
  ) : (
    <MetricCard label={label} value={count} icon={ShieldCheckIcon} />
  )
}

type CardTilesProps = {
  report: { decksAudited: number; scanned: number; ok: number }
  faultLabel: string
  scoreLabel: string
}

/**
 * Faults are whatever is not ok: 40 cards scanned with 37 ok give 3 faults. The report must
 * therefore keep ok at or below scanned, or the count turns negative.
 */
export function CardTiles({ report: { decksAudited, scanned, ok }, faultLabel, scoreLabel }: CardTilesProps) {
  return (
    <Tiles>
      <MetricCard label="Decks Audited" value={decksAudited} />
      <MetricCard label="Unique Cards" value={scanned} />
      <FaultTile label={faultLabel} count={scanned - ok} />
      <ScoreTile label={scoreLabel} score={scoreOf(ok, scanned)} />
    </Tiles>
  )
}

export function CauseList({ title, causes }: { title: string; causes: string[] }) {
  const tally = new Tally()
  for (const cause of causes) tally.add(cause)
  // Pads counts to three characters so they line up, as in "  7 — cause". A count of 1000 or more
  // is not cut, but pushes its line to the right.
  const lines = tally.ranked().map(({ key, count }) => `${String(count).padStart(3)} — ${key}`)
  return (
    <Block title={title}>
      <RawText>{lines.join('\n')}</RawText>
    </Block>
  )
}

/** Says that a run found no faults. Shows nothing if it checked nothing. */
export function AllClear({ checked, children }: { checked: number; children: ReactNode }) {
  if (checked === 0) return null
  return (
    <Note tone="good" icon={ShieldCheckIcon}>
      {children}
    </Note>
  )
}

export function CapNote({ count, noun = '' }: { count: number; noun?: string }) {
  // Exactly 500 rows need no note, while 501 issues give "Showing first 500 of 501 issues."
  // Without a noun, the trim removes the space left after the number.
  if (count <= MAX_ROWS) return null
  return (
    <Note>{`Showing first ${MAX_ROWS} of ${`${count} ${noun}`.trim()}. Export CSV/JSON for full list.`}</Note>
  )
}

type FilteredProps<Row> = {
  title: string
  placeholder: string
  /**
   * Gets the raw text, including the empty string before anything is typed, so it must return the
   * full list for that case if all rows are to show at first.
   */
  filter: (text: string) => Row[]
  children: (rows: Row[]) => ReactNode
}

export function Filtered<Row>({ title, placeholder, filter, children }: FilteredProps<Row>) {
  // The text belongs to the provider of FilterContext, so it can outlast this component, and two
  // filters under one provider would share it.
  const [text, setText] = use(FilterContext)
  const rows = filter(text)
  // The title counts all matches, not just those drawn under the cap. The input stays when nothing
  // matches, so the user can still change the text.
  return (
    <Block title={`${title} (${rows.length})`}>
      <Input
        aria-label={`Filter ${title}`}
        placeholder={placeholder}
        value={text}
        onChange={(event) => setText(event.target.value)}
      />
      {rows.length > 0 && children(rows)}
      <CapNote count={rows.length} />
    </Block>
  )
}
