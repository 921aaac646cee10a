/*
 * Offers three manual syncs: one card, the first page of an expansion, and the price history of a
 * card. They share one row component, which trims the id and tells the caller whether a dry or a
 * live run was chosen. The expansion mutation and the history id belong to the parent, while the
 * other two texts and mutations are kept here. Once the expansion mutation has an answer with
 * diagnostics, they appear below the rows.
 */
import type { UseMutationResult } from '@tanstack/react-query'
import { PlayIcon } from 'lucide-react'
import { useId, useState } from 'react'
import { Button } from '@/components/ui/button'
import { Input } from '@/components/ui/input'
import { asRecord, pickText } from '@/lib/providers/lenient-readers'
import { type PageRequest, syncCard, syncHistory } from '@/lib/providers/scrydex/pokemon/pokemon-queries'
import type { NormalizedExpansionSync } from '@/lib/providers/scrydex/pokemon/pokemon-reports'
import { useConsoleAction } from '@/lib/providers/use-console-action'
import { ConsoleCard } from '../../ConsoleCard'
import { Code } from '../../cells'
import { Fact, FactBox } from '../../FactBox'

/** The mutation that imports an expansion's cards. These controls share it with the rows of the catalogue. */
export type ExpansionSync = UseMutationResult<NormalizedExpansionSync, Error, PageRequest>

/**
 * The parent owns the history id, so code outside this card can fill in the field. It also owns
 * the expansion mutation, whose state the card reads for the busy buttons and the diagnostics.
 */
type SyncControlsProps = {
  configured: boolean
  syncExp: ExpansionSync
  historyId: string
  onHistoryIdChange: (text: string) => void
}

/**
 * The expansion row sends a fixed limit of 5, unlike the catalogue with its choice per row. Since
 * the mutation is shared, a card sync started from the catalogue makes this row busy too, and its
 * diagnostics show up here. They vanish when a new run starts, because a mutation drops its
 * previous data then.
 */
export function SyncControls({ configured, syncExp, historyId, onHistoryIdChange }: SyncControlsProps) {
  const [cardId, setCardId] = useState('')
  const [expansionText, setExpansionText] = useState('')
  const card = useConsoleAction(syncCard)
  const history = useConsoleAction(syncHistory)
  return (
    <ConsoleCard title="Sync Controls">
      <SyncRow
        label="Sync one card by Scrydex ID"
        placeholder="e.g. swsh4-25"
        value={cardId}
        onChange={setCardId}
        onSync={(scrydexId, dryRun) => card.mutate({ scrydexId, dryRun })}
        canLive={configured}
        pending={card.isPending}
      />
      <SyncRow
        label="Sync one expansion (page 1)"
        placeholder="expansion id e.g. sv8"
        value={expansionText}
        onChange={setExpansionText}
        onSync={(expansionId, dryRun) => syncExp.mutate({ expansionId, dryRun, limit: 5 })}
        canLive={configured}
        pending={syncExp.isPending}
      />
      <SyncRow
        label="Sync price history for one card"
        placeholder="Scrydex card id"
        note="Advanced request. Higher credit cost (~3 credits/call). Use only for selected high-value cards. Not included in Controlled Batch Sync."
        value={historyId}
        onChange={onHistoryIdChange}
        onSync={(scrydexId, dryRun) => history.mutate({ scrydexId, dryRun })}
        canLive={configured}
        pending={history.isPending}
      />
      {syncExp.data?.diagnostics && <Diagnostics sync={syncExp.data} />}
    </ConsoleCard>
  )
}

/**
 * The row keeps no state: text and progress come from the caller. onSync gets the trimmed id, and
 * its second argument is true for a dry run. canLive blocks the live button alone, so dry runs
 * work without configuration.
 */
type SyncRowProps = {
  label: string
  placeholder: string
  note?: string
  value: string
  onChange: (text: string) => void
  onSync: (id: string, dryRun: boolean) => void
  canLive: boolean
  pending: boolean
}

function SyncRow({ label, placeholder, note, value, onChange, onSync, canLive, pending }: SyncRowProps) {
  // Ties the label to its input. The id has to be generated, as several of these rows stand on the
  // same page and a fixed one would occur more than once.
  const inputId = useId()
  // The field keeps the text as typed, while the buttons work with this version: ' sv8 ' is sent
  // as 'sv8'. A text made of spaces becomes empty and disables both buttons.
  const id = value.trim()
  return (
    <fieldset
      aria-label={label}
      className="grid min-w-0 grid-cols-2 items-center gap-2 sm:grid-cols-[1fr_auto_auto]"
    >
      <label
        htmlFor={inputId}
        className="col-span-full font-semibold text-2xs text-ink-soft uppercase tracking-wide"
      >
        {label}
      </label>
      <Input
        id={inputId}
        className="max-sm:col-span-full"
        placeholder={placeholder}
        value={value}
        onChange={({ target }) => onChange(target.value)}
      />
      <Button size="sm" disabled={!id} busy={pending} onClick={() => onSync(id, true)}>
        <PlayIcon aria-hidden />
        Dry-run
      </Button>
      <Button
        size="sm"
        variant="ghost"
        disabled={!id || !canLive}
        busy={pending}
        onClick={() => onSync(id, false)}
      >
        <PlayIcon aria-hidden />
        Live sync
      </Button>
      {note && <p className="col-span-full text-ink-faint text-xs">{note}</p>}
    </fieldset>
  )
}

/**
 * Prefers what the diagnostics say and falls back to the matching field of the sync report where
 * there is one. The order of the arguments therefore matters.
 */
function Diagnostics({ sync }: { sync: NormalizedExpansionSync }) {
  // The diagnostics have no fixed shape here, so their fields are read as unknown values and go
  // through pickText before they are shown.
  const facts = asRecord(sync.diagnostics)
  // Lines without a value end up as a dash below, apart from two. 'API returned' has 0 as its last
  // resort, and the raw summary shows the word null: JSON.stringify would return undefined for
  // undefined, so a missing summary is turned into null first.
  const lines = {
    'Requested expansion': pickText(facts.requestedExpansionId),
    'Resolved expansion': pickText(facts.resolvedExpansionId),
    'Requested language': pickText(facts.requestedLanguage)?.toUpperCase(),
    'Page source': pickText(facts.pageSource, sync.resumeSource),
    'Resolved page': pickText(facts.resolvedPage, sync.page),
    'Previous job': pickText(facts.previousJobId),
    'API returned': pickText(facts.apiReturnedCount, sync.returnedCount, 0),
    Inserted: pickText(facts.insertedCount, sync.importedCount),
    'Skipped existing': pickText(facts.skippedExistingCount, sync.skippedExistingCount),
    'Next page': pickText(facts.nextPage, sync.nextPage),
    Done: pickText(facts.done, sync.done),
    'Previous raw_summary': JSON.stringify(facts.previousJobRawSummary ?? null),
  }
  return (
    <FactBox title="Last Sync Cards diagnostics">
      {Object.entries(lines).map(([label, value]) => (
        <Fact key={label} label={label}>
          <Code>{value ?? '—'}</Code>
        </Fact>
      ))}
    </FactBox>
  )
}
