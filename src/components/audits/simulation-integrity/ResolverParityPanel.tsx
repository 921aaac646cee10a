/*
 * Shows the log of comparisons between two effect resolvers, along with totals of matches and
 * mismatches. The log lives outside React in the parity-log module, so the panel keeps a copy in
 * state and replaces it when the module notifies it or the user presses Refresh. Clear acts on the
 * log itself, not on the copy.
 */
import { GitCompareIcon, RefreshCwIcon, Trash2Icon } from 'lucide-react'
import { useEffect, useState } from 'react'
import { ReportCard } from '@/components/audits/frame/ReportCard'
import { table } from '@/components/audits/frame/table'
import { MetricCard, Tiles } from '@/components/audits/frame/tiles'
import { Button } from '@/components/ui/button'
import { type Columns, column } from '@/lib/audits/frame/column'
import {
  clearParity,
  getParityReports,
  getParityStats,
  type ParityEntry,
  subscribeParity,
} from '@/lib/simulator/engine/parity-log'

const COLUMNS: Columns<ParityEntry> = {
  Status: column.flag('match', ['✓', '⚠'], { tone: ({ match }) => (match ? 'good' : 'warn') }),
  Label: 'label',
  Actions: column.prose(({ actions }) => actions.map(({ kind }) => kind).join(' → ')),
  'Mismatch detail': column.list(
    ({ match, diffs }) =>
      match ? [] : diffs.map(({ path, engine, observed }) => `${path}: ${engine} vs ${observed}`),
    { shown: 3, separator: '; ' },
  ),
}

/**
 * Makes a new array each time, so React sees a changed reference and renders again even if the log
 * was altered in place. It is passed uncalled to useState and setEntries, which call it
 * themselves.
 */
const copyLog = () => [...getParityReports()]

export function ResolverParityPanel() {
  const [entries, setEntries] = useState(copyLog)
  // The value returned by subscribeParity becomes the effect's cleanup, which ends the
  // subscription on unmount.
  useEffect(() => subscribeParity(() => setEntries(copyLog)), [])
  // Read during render and not held in state, so the totals catch up just when something, such as
  // a new copy of the entries, causes a render.
  const { effectsTested, matches, mismatches } = getParityStats()
  return (
    <ReportCard
      title="Resolver Parity Audit"
      icon={GitCompareIcon}
      description="Shadow-mode comparison between the live Solo Playtest resolver and the shared engine resolver. No gameplay is affected."
      actions={
        <>
          <Button size="sm" onClick={() => setEntries(copyLog)}>
            <RefreshCwIcon aria-hidden />
            Refresh
          </Button>
          <Button size="sm" onClick={clearParity}>
            <Trash2Icon aria-hidden />
            Clear
          </Button>
        </>
      }
    >
      <Tiles>
        <MetricCard label="Effects tested" value={effectsTested} />
        <MetricCard label="Matches" value={matches} tone="good" />
        <MetricCard label="Mismatches" value={mismatches} tone={mismatches > 0 ? 'warn' : 'good'} />
      </Tiles>
      {table(entries, COLUMNS, { label: 'Parity log', cap: 50, empty: 'No parity reports yet.' })}
    </ReportCard>
  )
}
