import type { UseQueryResult } from '@tanstack/react-query'
import { CopyIcon, DownloadIcon, Trash2Icon } from 'lucide-react'
import { useState } from 'react'
import { Loaded } from '@/components/providers/Loaded'
import { AlertDialog } from '@/components/ui/alert-dialog'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { IconButton } from '@/components/ui/icon-button'
import { formatShortDate } from '@/lib/base/format-date'
import { downloadDeckJson, exportDeckJson } from '@/lib/decks/library/deck-file'
import { useCloneDeck } from '@/lib/decks/library/use-clone-deck'
import type { SavedDeck } from '@/lib/decks/publishing/saved-deck'
import { useConsoleAction } from '@/lib/providers/use-console-action'
import { deleteDeck } from '@/lib/staff/card-upkeep/deck-library-queries'
import { EditDeckDialog } from './EditDeckDialog'

const TONES: Record<string, 'warn' | 'good'> = { featured: 'warn', public: 'good' }

export function DeckTable({ decks }: { decks: UseQueryResult<SavedDeck[]> }) {
  const [edited, setEdited] = useState<SavedDeck>()
  return (
    <>
      <Loaded query={decks}>
        {(rows) =>
          rows.length === 0 ? (
            <p className="py-6 text-center text-ink-soft text-md">No decks yet.</p>
          ) : (
            <ul aria-label="Decks" className="grid grid-cols-1 gap-2">
              {rows.map((deck) => (
                <DeckEntry key={deck.id} deck={deck} onEdit={() => setEdited(deck)} />
              ))}
            </ul>
          )
        }
      </Loaded>
      {edited && <EditDeckDialog deck={edited} onClose={() => setEdited(undefined)} />}
    </>
  )
}

function DeckEntry({ deck, onEdit }: { deck: SavedDeck; onEdit: () => void }) {
  const clone = useCloneDeck(() => 'Cloned')
  const removal = useConsoleAction(deleteDeck)
  return (
    <li className="grid grid-cols-1 items-center gap-2 rounded-sm bg-ground p-3 md:grid-cols-[1fr_auto]">
      <div className="wrap-anywhere min-w-0">
        <p className="flex flex-wrap items-center gap-1.5">
          <b className="me-0.5 font-semibold">{deck.deck_name}</b>
          <Badge>{deck.format}</Badge>
          <Badge tone={TONES[deck.visibility]}>{deck.visibility}</Badge>
          {[...new Set(deck.tags)].map((tag) => (
            <Badge key={tag}>{tag}</Badge>
          ))}
        </p>
        <p className="mt-1 text-ink-soft text-sm">
          {deck.leader_name ?? '—'}
          {deck.leader_code && ` (${deck.leader_code})`} · updated {formatShortDate(deck.updated_at)}
        </p>
      </div>
      <div className="flex flex-wrap items-center gap-1.5">
        <Button size="sm" variant="ghost" onClick={onEdit}>
          Edit
        </Button>
        <Button size="sm" onClick={() => downloadDeckJson(exportDeckJson(deck))}>
          <DownloadIcon aria-hidden /> Export
        </Button>
        <Button
          size="sm"
          busy={clone.isPending}
          onClick={() => clone.mutate({ id: deck.id, deck_name: deck.deck_name })}
        >
          <CopyIcon aria-hidden /> Clone
        </Button>
        <AlertDialog
          title={`Delete "${deck.deck_name}"?`}
          description="The deck leaves the library for everybody."
          confirmLabel="Delete"
          onConfirm={() => removal.mutateAsync(deck.id)}
          trigger={
            <IconButton label={`Delete ${deck.deck_name}`} className="text-bad">
              <Trash2Icon />
            </IconButton>
          }
        />
      </div>
    </li>
  )
}
