import { SearchIcon } from 'lucide-react'
import { useMemo, useState } from 'react'
import { Button } from '@/components/ui/button'
import { Chip } from '@/components/ui/chip'
import { SearchInput } from '@/components/ui/search-input'
import type { UnknownFamily } from '@/lib/simulator/effect-text/coverage'
import {
  groupUnknownRows,
  mergeUnknownRows,
  searchUnknownRows,
  type UnknownRowData,
} from '@/lib/simulator/playtest/diagnostics/unknown-rows'
import { NumberedList, ReportPart } from './report-parts'

const FIRST_PAGE = 10
const NEXT_PAGE = 25
const GROUPINGS = ['none', 'card', 'reason'] as const

type OnTrace = { onTrace: (row: UnknownRowData) => void }

export function UnknownFamilies({ entries, onTrace }: OnTrace & { entries: UnknownFamily[] }) {
  const [search, setSearch] = useState('')
  const [grouping, setGrouping] = useState<(typeof GROUPINGS)[number]>('none')
  const [pageSize, setPageSize] = useState(FIRST_PAGE)
  const rows = useMemo(() => mergeUnknownRows(entries), [entries])
  const passing = useMemo(() => searchUnknownRows(rows, search), [rows, search])
  const groups = useMemo(
    () => (grouping === 'none' ? null : groupUnknownRows(passing, grouping)),
    [passing, grouping],
  )
  if (rows.length === 0) return null

  const total = (groups ?? passing).length
  const raw = entries.length === rows.length ? '' : ` · ${entries.length} raw`
  const drawRow = (row: UnknownRowData) => <UnknownRow row={row} onTrace={onTrace} />

  function changeSearch(text: string) {
    setSearch(text)
    setPageSize(FIRST_PAGE)
  }

  return (
    <ReportPart title={`Unknown Effect Families (${passing.length} of ${rows.length} unique${raw})`}>
      <div className="flex flex-wrap gap-2">
        {GROUPINGS.map((by) => (
          <Chip key={by} selected={grouping === by} onClick={() => setGrouping(by)}>
            {by === 'none' ? 'Flat' : `Group: ${by}`}
          </Chip>
        ))}
      </div>
      <SearchInput
        aria-label="Search unknown effects"
        placeholder="Search by card name, code, or reason…"
        value={search}
        onValueChange={changeSearch}
      />
      {groups ? (
        groups.slice(0, pageSize).map((group) => (
          <div key={group.title}>
            <h5 className="font-sans font-semibold text-sm">
              {group.title} ({group.rows.length})
            </h5>
            <NumberedList items={group.rows}>{drawRow}</NumberedList>
          </div>
        ))
      ) : (
        <NumberedList items={passing.slice(0, pageSize)}>{drawRow}</NumberedList>
      )}
      {total > pageSize && (
        <PagerControls
          shown={pageSize}
          total={total}
          onMore={() => setPageSize(pageSize + NEXT_PAGE)}
          onAll={() => setPageSize(total)}
        />
      )}
    </ReportPart>
  )
}

function UnknownRow({ row, onTrace }: OnTrace & { row: UnknownRowData }) {
  return (
    <>
      <b>{row.card}</b> ({row.cardCode}) [{row.timings.join(' · ')}]{' '}
      <Button variant="quiet" size="sm" className="align-middle" onClick={() => onTrace(row)}>
        <SearchIcon aria-hidden /> View Parser Trace
      </Button>
      <p className="italic">{row.effectText}</p>
      <p className="text-warn">→ {row.reason}</p>
      <p className="flex flex-wrap gap-x-4 font-mono text-xs">
        <span>acceptedKind: {row.acceptedKinds.map((kind) => kind ?? '—').join(', ') || '—'}</span>
        <span>finalStepKinds: {row.finalStepKinds.join(', ') || '(empty)'}</span>
        <span>rawCount: {row.rawCount}</span>
        <span>recognizedCount: {row.recognizedCount}</span>
      </p>
    </>
  )
}

type PagerControlsProps = { shown: number; total: number; onMore: () => void; onAll: () => void }

function PagerControls({ shown, total, onMore, onAll }: PagerControlsProps) {
  return (
    <div className="flex flex-wrap items-center gap-2 text-ink-soft text-sm">
      Showing {shown} of {total}
      <Button size="sm" onClick={onMore}>
        Show next {NEXT_PAGE}
      </Button>
      <Button size="sm" onClick={onAll}>
        Show all
      </Button>
    </div>
  )
}
