import { useQuery, useQueryClient } from '@tanstack/react-query'
import { RefreshCwIcon, Trash2Icon } from 'lucide-react'
import { useEffect, useState } from 'react'
import { CardTable } from '@/components/providers/CardTable'
import type { Column } from '@/components/providers/ColumnTable'
import { CardThumbnail, Code } from '@/components/providers/cells'
import { Loaded } from '@/components/providers/Loaded'
import { AlertDialog } from '@/components/ui/alert-dialog'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { IconButton } from '@/components/ui/icon-button'
import { SearchInput } from '@/components/ui/search-input'
import { formatShortDate } from '@/lib/base/format-date'
import { pluralize } from '@/lib/base/pluralize'
import { resolveCardImage } from '@/lib/catalogue/cards/card-images'
import { type DozadCardRow, subscribeCardDb } from '@/lib/dozad-cards'
import { useConsoleAction } from '@/lib/providers/use-console-action'
import { CARD_SEARCH_KEY, cardRowsQuery, removeCard } from '@/lib/staff/card-upkeep/card-upkeep-queries'
import { ButtonRow, OneLine } from './parts'
import { RepairOverrideDialog } from './RepairOverrideDialog'

const COLUMNS: Column<DozadCardRow>[] = [
  { title: 'Picture', hidesTitle: true, cell: (row) => <CardThumbnail src={resolveCardImage(row)} alt="" /> },
  { title: 'Code', cell: (row) => <Code>{row.code}</Code> },
  { title: 'Name', cell: (row) => <OneLine text={row.name} /> },
  { title: 'Type', cell: (row) => row.type || '—' },
  { title: 'Cost', kind: 'figure', cell: (row) => row.cost ?? '—' },
  { title: 'Power', kind: 'figure', cell: (row) => row.power ?? '—' },
  { title: 'Source', cell: (row) => <Badge>{row.source}</Badge> },
  { title: 'Updated', cell: (row) => formatShortDate(row.updated_at) },
]

/** Edits and deletes rows of the catalogue, which affects every user's decks. */
export function CardOverridesTab() {
  const queryClient = useQueryClient()
  const [text, setText] = useState('')
  const [edited, setEdited] = useState<DozadCardRow>()
  const search = useQuery(cardRowsQuery(text))
  const removal = useConsoleAction(removeCard)
  useEffect(
    () => subscribeCardDb(() => queryClient.invalidateQueries({ queryKey: CARD_SEARCH_KEY })),
    [queryClient],
  )

  const actions: Column<DozadCardRow> = {
    title: 'Actions',
    kind: 'controls',
    cell: (row) => (
      <ButtonRow>
        <Button size="sm" onClick={() => setEdited(row)}>
          Edit
        </Button>
        <AlertDialog
          title={`Delete ${row.code}?`}
          description="The card leaves the catalogue for everybody."
          confirmLabel="Delete"
          onConfirm={() => removal.mutateAsync(row.code)}
          trigger={
            <IconButton label={`Delete ${row.code}`} className="text-bad">
              <Trash2Icon />
            </IconButton>
          }
        />
      </ButtonRow>
    ),
  }

  return (
    <>
      <div className="flex gap-2">
        <SearchInput
          aria-label="Search name or code"
          placeholder="Search name or code…"
          className="min-w-0 flex-1"
          maxLength={80}
          value={text}
          onValueChange={setText}
        />
        <Button className="px-3.5" onClick={() => search.refetch()}>
          <RefreshCwIcon aria-hidden /> <span className="max-sm:sr-only">Refresh</span>
        </Button>
      </div>
      <Loaded query={search}>
        {(rows) => (
          <>
            <p role="status" className="text-ink-soft text-sm">
              {search.isFetching ? 'Loading…' : `${pluralize(rows.length, 'card')} in unified database.`}
            </p>
            <CardTable
              label="Cards"
              columns={[...COLUMNS, actions]}
              headColumns={3}
              rows={rows}
              keyOf={(row) => row.code}
              empty="No cards yet. Use Card Import / OCR to add one."
            />
          </>
        )}
      </Loaded>
      {edited && (
        <RepairOverrideDialog
          initialCode={edited.code}
          initialName={edited.name}
          existing={edited}
          onClose={() => setEdited(undefined)}
        />
      )}
    </>
  )
}
