/*
 * Lists the saved decks, each with a button that loads it and another that deletes it. The
 * component holds no state: both actions go to the parent, and a deleted deck disappears once the
 * parent passes a shorter list. Decks with `publishedBy` set go through a confirmation dialog,
 * while others are deleted on the first click.
 */
import { Trash2Icon } from 'lucide-react'
import { IconButton } from '@/components/ui/icon-button'
import { Panel } from '@/components/ui/panel'
import { ownValue } from '@/lib/base/own-keys'
import { TCG_LABEL } from '@/lib/decks/hand-test/games'
import type { LocalDeck } from '@/lib/decks/store/local-deck'
import { DeleteDeckDialog } from '../DeleteDeckDialog'

/**
 * `onLoad` receives the whole deck but `onDelete` just its id. The promise of `onDelete` is handed
 * on to the confirmation dialog through `onConfirm`.
 */
type RecentDecksProps = {
  decks: LocalDeck[]
  onLoad: (deck: LocalDeck) => void
  onDelete: (id: string) => Promise<unknown>
}

/**
 * A deck without a `tcg` is labelled as `onepiece`.
 */
export function RecentDecks({ decks, onLoad, onDelete }: RecentDecksProps) {
  if (decks.length === 0) return <Panel className="text-ink-soft text-md">No saved decks yet.</Panel>
  return (
    <Panel asChild className="divide-y divide-line py-0 pr-1">
      <ul aria-label="Saved decks">
        {decks.map((deck) => (
          <li key={deck.id} className="flex items-center gap-2">
            <button
              type="button"
              className="flex min-h-12 min-w-0 flex-1 items-center gap-2"
              onClick={() => onLoad(deck)}
            >
              <span className="truncate font-medium">{deck.name}</span>
              <span className="shrink-0 text-ink-faint text-xs">
                {ownValue(TCG_LABEL, deck.tcg ?? 'onepiece')}
              </span>
            </button>
            {deck.publishedBy ? (
              <DeleteDeckDialog
                deck={deck}
                onConfirm={() => onDelete(deck.id)}
                trigger={
                  <IconButton label="Delete saved deck">
                    <Trash2Icon />
                  </IconButton>
                }
              />
            ) : (
              <IconButton label="Delete saved deck" onClick={() => onDelete(deck.id)}>
                <Trash2Icon />
              </IconButton>
            )}
          </li>
        ))}
      </ul>
    </Panel>
  )
}
