/*
 * Works through the clauses that the last AI run could not parse, and keeps a note on each: mapped
 * to a pattern, or to be handled manually. The clauses come from the saved snapshot, the notes
 * from a separate store, and the two are joined by a key built from the clause. Every change
 * writes to the note store and then reads all notes back into state, which updates the badges and
 * buttons. Re-testing only reports the parser's current answer and changes neither the snapshot
 * nor the notes.
 */
import { XIcon } from 'lucide-react'
import { useState } from 'react'
import { NoReportYet } from '@/components/audits/frame/blocks'
import { CardTable } from '@/components/providers/CardTable'
import type { Column } from '@/components/providers/ColumnTable'
import { Code } from '@/components/providers/cells'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { IconButton } from '@/components/ui/icon-button'
import { formatDateTime } from '@/lib/base/format-date'
import { failureMessage } from '@/lib/base/message-of'
import { pluralize } from '@/lib/base/pluralize'
import { toast } from '@/lib/base/toast'
import type { UnknownFamily } from '@/lib/simulator/effect-text/coverage'
import { parseGuidedSteps } from '@/lib/simulator/effect-text/parse'
import { lastCoverageReport } from '@/lib/simulator/playtest/diagnostics/last-coverage-report'
import {
  deletePatternMapping,
  getPatternMappings,
  type PatternMapping,
  patternMappingKey,
  savePatternMapping,
} from '@/lib/staff/card-upkeep/pattern-mappings'
import { MappingDialog } from './MappingDialog'

const COLUMNS: Column<UnknownFamily>[] = [
  { title: 'Card', kind: 'prose', cell: (clause) => clause.card },
  { title: 'Code', cell: (clause) => <Code>{clause.cardCode}</Code> },
  { title: 'Timing', cell: (clause) => <Badge>{clause.timing}</Badge> },
  {
    title: 'Effect text',
    kind: 'prose',
    // Shows the first 80 characters as the summary and keeps the full text folded, so long effects
    // do not stretch the rows.
    cell: ({ effectText }) => (
      <details className="md:min-w-40">
        <summary className="cursor-pointer">{effectText.slice(0, 80)}…</summary>
        <p className="mt-1 text-ink-soft">{effectText}</p>
      </details>
    ),
  },
]

/**
 * Runs the current parser on the stored text, so a clause can pass here while it is still listed
 * from the earlier run.
 */
function retest({ effectText, timing }: UnknownFamily) {
  // Steps of kind "raw" are text that the parser passed through without understanding it. With
  // three steps, one of them raw, the count is 2 and the test succeeds; with only raw steps it is
  // 0 and fails. One understood step is enough.
  const understood = parseGuidedSteps(effectText, timing).filter((step) => step.kind !== 'raw').length
  if (understood > 0) toast.success(`Re-test: parser now matches (${understood} steps)`)
  else toast.error('Re-test: still unparsed')
}

/** Notes on the clauses that the parser could not read in the AI test runner's last run. */
export function UnknownPatternsTab() {
  // Has no setter: the list stays as it was on mount, and a newer run shows up after the tab is
  // mounted again.
  const [snapshot] = useState(lastCoverageReport.read)
  const [mappings, setMappings] = useState(getPatternMappings)
  // The clause whose dialog is open, or undefined when none is.
  const [mapped, setMapped] = useState<UnknownFamily>()
  // Has to come after the state hooks, because React needs the same hooks in the same order on
  // every render.
  if (!snapshot) {
    return (
      <NoReportYet>
        No coverage report yet. Run the AI Test Runner on a deck to populate unknown patterns.
      </NoReportYet>
    )
  }

  const clauses = snapshot.report.unknownFamilies
  // Looks the note up by the same key that identifies the table rows, and gives undefined for a
  // clause without a note.
  const noteOn = (clause: UnknownFamily) => mappings.get(patternMappingKey(clause))

  // Serves both the dialog and the Manual button, which sends a status without a pattern.
  function save({ cardCode, timing }: UnknownFamily, note: Pick<PatternMapping, 'status' | 'pattern'>) {
    try {
      // Comes first because it may throw. In that case the lines after it are skipped: the dialog
      // stays open with the typed pattern, and an error toast replaces the success message.
      savePatternMapping({ cardCode, timing, ...note })
      setMappings(getPatternMappings())
      setMapped(undefined)
      toast.success(note.status === 'mapped' ? 'Pattern mapping saved' : 'Marked manual-only')
    } catch (error) {
      toast.error(`The mapping was not saved: ${failureMessage(error)}`)
    }
  }

  // Drops the note but not the clause, which stays in the table and goes back to "Unmapped".
  function remove(clause: UnknownFamily) {
    deletePatternMapping(clause)
    setMappings(getPatternMappings())
  }

  // The delete button appears only when there is a note to delete. Re-rendering after a save or
  // removal is what makes it come and go.
  const renderActions = (clause: UnknownFamily) => (
    <div className="flex flex-wrap items-center gap-2 md:w-40">
      <Button size="sm" variant="ghost" onClick={() => setMapped(clause)}>
        Map
      </Button>
      <Button size="sm" onClick={() => save(clause, { status: 'manual_only' })}>
        Manual
      </Button>
      <Button size="sm" onClick={() => retest(clause)}>
        Re-test
      </Button>
      {noteOn(clause) && (
        <IconButton label="Delete mapping" onClick={() => remove(clause)}>
          <XIcon />
        </IconButton>
      )}
    </div>
  )

  return (
    <>
      <p className="text-ink-soft text-sm">
        {pluralize(clauses.length, 'unparsed effect clause')} from last run (
        {formatDateTime(snapshot.savedAt)}
        ).
      </p>
      <CardTable
        label="Unparsed clauses"
        headColumns={2}
        wideColumn="Effect text"
        rows={clauses}
        keyOf={patternMappingKey}
        empty="All effect clauses parsed successfully. 🎉"
        columns={[
          ...COLUMNS,
          { title: 'Status', cell: (clause) => <MappingBadge mapping={noteOn(clause)} /> },
          { title: 'Actions', kind: 'controls', cell: renderActions },
        ]}
      />
      {mapped && (
        <MappingDialog
          clause={mapped}
          initialPattern={noteOn(mapped)?.pattern ?? ''}
          onSave={(pattern) => save(mapped, { status: 'mapped', pattern })}
          onClose={() => setMapped(undefined)}
        />
      )}
    </>
  )
}

/**
 * Three states from two values: no note at all is unmapped, and an existing note is either mapped
 * or, for any other status, manual only.
 */
function MappingBadge({ mapping }: { mapping?: PatternMapping }) {
  if (!mapping) return <Badge tone="bad">Unmapped</Badge>
  return mapping.status === 'mapped' ? <Badge tone="gold">Mapped</Badge> : <Badge>Manual only</Badge>
}
