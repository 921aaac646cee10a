/*
 * Turns pasted text into decks, scans them as one batch and shows the resulting coverage report.
 * Control runs in steps: `parsePreview` fills `decks`, the preview may rename them, and the audit
 * button passes them to `batchScan`, which gets `setReport` as its `onReport`. A stored report
 * from the history lands in the same `report` state, so a fresh and a reopened report share one
 * view. The preview and the report are never on screen together.
 */
import { useQueryClient } from '@tanstack/react-query'
import { FlaskConicalIcon, PlayIcon, XIcon } from 'lucide-react'
import { useRef, useState } from 'react'
import { flushSync } from 'react-dom'
import { AuditButton } from '@/components/audits/frame/AuditButton'
import { ReportBoundary } from '@/components/audits/frame/AuditSection'
import { ReportCard } from '@/components/audits/frame/ReportCard'
import { Button } from '@/components/ui/button'
import { Field } from '@/components/ui/field'
import { IconButton } from '@/components/ui/icon-button'
import { Input } from '@/components/ui/input'
import { ProgressBar } from '@/components/ui/progress-bar'
import { Textarea } from '@/components/ui/textarea'
import { useAuditRunner } from '@/lib/audits/frame/use-audit-runner'
import { type BatchDeck, MAX_DECKS, parseBatchText, SAMPLE_TEXT } from '@/lib/audits/meta-lab/batch-text'
import { batchScan } from '@/lib/audits/meta-lab/meta-lab-queries'
import type { MetaCoverageReport } from '@/lib/audits/meta-lab/meta-report'
import { toast } from '@/lib/base/toast'
import { DeckPreview } from './DeckPreview'
import { ReportHistory } from './ReportHistory'
import { ReportView } from './ReportView'

export function MetaDeckCoverageLabPanel() {
  const queryClient = useQueryClient()
  // The runner gets the one audit this panel starts. Its `running`, `progress` and `finished`
  // values drive the busy label, the progress bar and the report's `isNew` flag.
  const runner = useAuditRunner([batchScan])
  const [text, setText] = useState('')
  const [batchName, setBatchName] = useState('')
  // The scan reads this list and not `text`. Edits in the paste box therefore have no effect on a
  // scan until the text is parsed again, and parsing again replaces any names changed in the
  // preview.
  const [decks, setDecks] = useState<BatchDeck[]>([])
  // While this is set, the preview is hidden but `decks` is kept, so closing the report brings the
  // preview back with its renamed decks.
  const [report, setReport] = useState<MetaCoverageReport | null>(null)
  // Points at the wrapper around the report, which is mounted only while there is a report;
  // otherwise it is null.
  const reportPlace = useRef<HTMLDivElement>(null)
  const isScanning = runner.running !== null

  function parsePreview() {
    const parsed = parseBatchText(text)
    // Exactly `MAX_DECKS` decks are still accepted. Above that the function leaves before
    // `setDecks`, so the decks of an earlier parse stay in place instead of being cut short or
    // cleared.
    if (parsed.length > MAX_DECKS) {
      toast.error(`Max ${MAX_DECKS} decks per batch (found ${parsed.length})`)
      return
    }
    // A parse that finds nothing stores an empty list, which hides the preview and disables the
    // scan button.
    setDecks(parsed)
    toast.success(parsed.length === 1 ? 'Parsed 1 deck' : `Parsed ${parsed.length} decks`)
  }

  // Scrolls to the report, which is above the history and probably out of sight.
  function openStored(stored: MetaCoverageReport) {
    // React would normally render after this handler returns. With no report open before, the
    // wrapper would not exist yet, the ref would be null and the scroll below would be skipped.
    // `flushSync` commits the report to the page first.
    flushSync(() => setReport(stored))
    reportPlace.current?.scrollIntoView()
  }

  // Parsing needs text that is more than whitespace and no scan in progress, while scanning needs
  // at least one parsed deck. The scan options are rebuilt on each render, so a click uses the
  // current names and batch name.
  return (
    <div className="grid grid-cols-1 gap-3">
      <ReportCard
        title="Meta Deck Coverage Lab"
        icon={FlaskConicalIcon}
        description={
          <>
            Batch-scan real meta decks to measure simulator coverage and rank repair priorities. Decks here
            are <b>not</b> published or saved as public decks.
          </>
        }
      >
        <Field label="Batch name (optional)">
          <Input
            placeholder="e.g. OP16 Locals Top 16"
            maxLength={200}
            value={batchName}
            onChange={(event) => setBatchName(event.target.value)}
          />
        </Field>
        <PasteBox text={text} onChange={setText} />
        <div className="flex flex-wrap items-center gap-2">
          <Button size="sm" disabled={!text.trim() || isScanning} onClick={parsePreview}>
            Parse & Preview
          </Button>
          <AuditButton
            variant="main"
            runner={runner}
            audit={batchScan}
            options={{ decks, batchName, queryClient, onReport: setReport }}
            disabled={decks.length === 0}
            busyLabel={`Scanning… ${runner.progress.done}%`}
          >
            <PlayIcon aria-hidden />
          </AuditButton>
          {decks.length > 0 && (
            <IconButton label="Discard the parsed decks" onClick={() => setDecks([])}>
              <XIcon />
            </IconButton>
          )}
        </div>
        {isScanning && <ProgressBar label="Decks scanned" value={runner.progress.done} />}
      </ReportCard>
      {decks.length > 0 && !report && <DeckPreview decks={decks} onChange={setDecks} />}
      {report && (
        <div ref={reportPlace} className="grid grid-cols-1 gap-3">
          <ReportBoundary title="Coverage Summary" report={report} isNew={runner.finished === batchScan}>
            <ReportView report={report} onClear={() => setReport(null)} />
          </ReportBoundary>
        </div>
      )}
      <ReportHistory onOpen={openStored} />
    </div>
  )
}

/**
 * A controlled field: the text lives in the panel. Loading the sample goes through the same
 * `onChange` as typing, so it replaces whatever was pasted and still has to be parsed.
 */
function PasteBox({ text, onChange }: { text: string; onChange: (text: string) => void }) {
  return (
    <Field
      label="Batch paste — 10–20 decks"
      aside={
        <button type="button" className="link touch-target relative" onClick={() => onChange(SAMPLE_TEXT)}>
          Load sample
        </button>
      }
      hint={
        <>
          Lines starting with <code>#</code> begin a new deck. Card codes under each header belong to that
          deck. Duplicate codes = copies.
        </>
      }
    >
      <Textarea
        className="max-h-96 min-h-65 font-mono"
        spellCheck={false}
        placeholder={'# Deck Name\nOP16-001\nOP16-002\nOP16-002\n\n# Another Deck\n...'}
        value={text}
        onChange={(event) => onChange(event.target.value)}
      />
    </Field>
  )
}
