/*
 * Holds the name field and the buttons that act on the deck as a whole: save, load, duplicate,
 * import, export, clear and opening it in another tool. Renaming and clearing are edits to the
 * working deck, while the other buttons call the builder or a helper directly. The caller's
 * children are placed below the buttons.
 */
import { CopyIcon, DownloadIcon, EraserIcon, HandIcon, SaveIcon, SwordsIcon, UploadIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { AlertDialog } from '@/components/ui/alert-dialog'
import { Button } from '@/components/ui/button'
import { Input } from '@/components/ui/input'
import { Panel } from '@/components/ui/panel'
import type { DeckBuilder } from '@/lib/decks/builder/use-deck-builder'
import { hasCards } from '@/lib/decks/deck'
import { exportList } from '@/lib/decks/deck-actions'
import { useDeckHandOff } from '@/lib/decks/use-deck-hand-off'
import { LoadDeckDialog } from './LoadDeckDialog'

/** The deck's name, and the actions for the deck as a whole. */
export function DeckPanel({ builder, children }: { builder: DeckBuilder; children: ReactNode }) {
  // Duplicate, export and both hand-offs receive this deck from the current render, so they act on
  // the working deck with its latest edits. Clear is disabled only if there are neither cards nor
  // an unread list: a deck with no cards but with unread text can still be cleared.
  const { deck, edit } = builder
  // Unlike syncStored, which the saved deck cards call with just an id, saveAndOpen is given the
  // deck itself, because the working deck may hold changes that the saved copy lacks.
  const { saveAndOpen } = useDeckHandOff()
  return (
    <Panel className="flex flex-col gap-2.5">
      <Input
        data-autosaved
        aria-label="Deck name"
        placeholder="Deck name (e.g. Yellow Katakuri)"
        className="font-semibold"
        value={deck.name}
        onChange={(event) => edit({ type: 'rename', name: event.target.value })}
      />
      <div className="grid grid-cols-2 gap-2 *:gap-1.5 *:px-1 min-[22rem]:grid-cols-3 sm:grid-cols-6">
        <Button size="sm" variant="ghost" onClick={builder.saveDeck}>
          <SaveIcon aria-hidden /> Save
        </Button>
        <LoadDeckDialog decks={builder.savedDecks} onLoad={builder.loadDeck} />
        <Button size="sm" onClick={() => builder.duplicateDeck(deck)}>
          <CopyIcon aria-hidden /> Duplicate
        </Button>
        <Button size="sm" onClick={builder.listImport.open}>
          <DownloadIcon aria-hidden /> Import
        </Button>
        <Button size="sm" onClick={() => exportList(deck)}>
          <UploadIcon aria-hidden /> Export
        </Button>
        <AlertDialog
          title="Clear this deck?"
          description="This removes the Leader and every card from the current working deck. Saved copies are not affected."
          confirmLabel="Clear deck"
          onConfirm={() => edit({ type: 'clear' })}
          trigger={
            <Button size="sm" disabled={!hasCards(deck) && !deck.unreadList}>
              <EraserIcon aria-hidden /> Clear
            </Button>
          }
        />
      </div>
      <div className="flex flex-wrap gap-2 *:grow">
        <Button size="sm" onClick={() => saveAndOpen(deck, 'hand')}>
          <HandIcon aria-hidden /> Open in Hand Simulator
        </Button>
        <Button size="sm" onClick={() => saveAndOpen(deck, 'board')}>
          <SwordsIcon aria-hidden /> Open in DOZAD Board
        </Button>
      </div>
      {children}
    </Panel>
  )
}
