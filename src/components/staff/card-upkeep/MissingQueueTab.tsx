/*
 * Lists the missing cards recorded locally and lets staff repair, ignore or remove them. The
 * entries are a copy in state, taken from the store on mount. Each action therefore writes to the
 * store first and then reads the list again, and closing the repair dialog does the same. Without
 * that second step the table would keep showing the old entries.
 */
import { RefreshCwIcon, Trash2Icon } from 'lucide-react'
import { useState } from 'react'
import { CardTable } from '@/components/providers/CardTable'
import type { Column } from '@/components/providers/ColumnTable'
import { Code } from '@/components/providers/cells'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { IconButton } from '@/components/ui/icon-button'
import { formatDateTime } from '@/lib/base/format-date'
import { pluralize } from '@/lib/base/pluralize'
import { type MissingCardEntry, removeMissingCard } from '@/lib/decks/lookup/missing-cards'
import { getActiveMissing, ignoreMissingCard } from '@/lib/staff/card-upkeep/ignored-missing'
import { ButtonRow, OneLine } from './parts'
import { RepairOverrideDialog } from './RepairOverrideDialog'

/**
 * Prefers the normalized code, then the code as it was found, and gives an empty string when
 * neither exists. Callers test for that empty string to show a dash or to fall back to the raw
 * name.
 */
const codeOf = (entry: MissingCardEntry) => entry.normalizedCode ?? entry.code ?? ''

const COLUMNS: Column<MissingCardEntry>[] = [
  { title: 'Card code', cell: (entry) => <Code>{codeOf(entry) || '—'}</Code> },
  { title: 'Raw name', cell: (entry) => <OneLine text={entry.rawName} className="md:max-w-24" /> },
  {
    title: 'Source',
    kind: 'prose',
    // Joined sources can form one long string, so it may break at any point instead of widening
    // the table.
    cell: (entry) => <span className="wrap-anywhere">{entry.sources.join(', ')}</span>,
  },
  { title: 'Count', kind: 'figure', cell: (entry) => entry.count },
  { title: 'Last seen', kind: 'time', cell: (entry) => formatDateTime(entry.lastSeenAt) },
  {
    title: 'Status',
    // A card that only lacks its image gets a neutral badge, since the card itself was found;
    // other reasons are shown as bad. The label swaps the first underscore for a space, so
    // "no_image" reads "no image".
    cell: ({ reason }) => (
      <Badge tone={reason === 'no_image' ? 'neutral' : 'bad'}>{reason.replace('_', ' ')}</Badge>
    ),
  },
]

/** Cards that were missing in the decks of this browser. The reports of all users are under "Bad Misses". */
export function MissingQueueTab() {
  // The reader is passed as a function so that the store is read once on mount and not on every
  // render.
  const [entries, setEntries] = useState(getActiveMissing)
  const [repaired, setRepaired] = useState<MissingCardEntry>()
  const reload = () => setEntries(getActiveMissing())

  // Both ignoring and removing work by normalized code. An entry without one skips the action and
  // only reloads the list, which matches the buttons being disabled for it.
  function change(act: (code: string) => void, { normalizedCode }: MissingCardEntry) {
    if (normalizedCode) act(normalizedCode)
    reload()
  }

  // Kept apart from the constant columns because its cells call the component's own state
  // functions.
  const actions: Column<MissingCardEntry> = {
    title: 'Actions',
    kind: 'controls',
    // Repair stays enabled without a normalized code, because the dialog can start from the raw
    // code or just the name.
    cell: (entry) => (
      <ButtonRow>
        <Button size="sm" variant="ghost" onClick={() => setRepaired(entry)}>
          Repair
        </Button>
        <Button size="sm" disabled={!entry.normalizedCode} onClick={() => change(ignoreMissingCard, entry)}>
          Ignore
        </Button>
        <IconButton
          label="Remove"
          className="text-bad"
          disabled={!entry.normalizedCode}
          onClick={() => change(removeMissingCard, entry)}
        >
          <Trash2Icon />
        </IconButton>
      </ButtonRow>
    ),
  }

  return (
    <>
      <div className="flex items-center justify-between gap-3">
        <p className="text-ink-soft text-sm">
          {pluralize(entries.length, 'unresolved card')} discovered across deck imports & AI runs.
        </p>
        <Button size="sm" onClick={reload}>
          <RefreshCwIcon aria-hidden /> Refresh
        </Button>
      </div>
      <CardTable
        label="Unresolved cards"
        columns={[...COLUMNS, actions]}
        headColumns={2}
        rows={entries}
        keyOf={(entry) => `${entry.reason} ${codeOf(entry) || entry.rawName}`}
        empty="No unresolved cards. The database is healthy."
      />
      {repaired && (
        <RepairOverrideDialog
          initialCode={codeOf(repaired)}
          initialName={repaired.rawName}
          onClose={() => {
            setRepaired(undefined)
            // A saved repair may have settled the entry, so the list is read again. This also runs
            // on cancel, where it does no harm.
            reload()
          }}
        />
      )}
    </>
  )
}
