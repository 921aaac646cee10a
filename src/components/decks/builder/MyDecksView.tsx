/*
 * Shows the saved decks as a grid of cards, each with a summary and its actions. The list comes
 * from builder.savedDecks, and loading, duplicating and deleting go back through the builder, so
 * this view keeps no copy of its own. Sending a deck to the other tools goes through the hand-off
 * hook instead.
 */
import { Link } from '@tanstack/react-router'
import { PlusIcon, Trash2Icon } from 'lucide-react'
import { Button } from '@/components/ui/button'
import { EmptyLine } from '@/components/ui/empty-line'
import { Panel } from '@/components/ui/panel'
import { Section } from '@/components/ui/section'
import type { DeckBuilder } from '@/lib/decks/builder/use-deck-builder'
import { cardColors } from '@/lib/decks/deck'
import { timeAgo } from '@/lib/decks/deck-wording'
import { useDeckHandOff } from '@/lib/decks/use-deck-hand-off'
import { countCards, type WorkingDeck } from '@/lib/decks/working-deck'
import { LeaderThumb } from '../CardThumb'
import { ColorChips } from '../ColorChips'
import { DeleteDeckDialog } from '../DeleteDeckDialog'

/**
 * The empty line replaces the grid altogether, but the New deck button stays, since it belongs to
 * the section heading. The deck id is the key of each card, which keeps an open dialog tied to its
 * deck when the list changes.
 */
export function MyDecksView({ builder }: { builder: DeckBuilder }) {
  return (
    <Section
      title="My Decks"
      className="mt-0"
      action={
        <Button size="sm" variant="main" onClick={builder.startBlankDeck}>
          <PlusIcon aria-hidden /> New deck
        </Button>
      }
    >
      {builder.savedDecks.length === 0 ? (
        <EmptyLine>No saved decks yet. Build one and tap Save.</EmptyLine>
      ) : (
        <ul className="grid gap-3 sm:grid-cols-2">
          {builder.savedDecks.map((deck) => (
            <SavedDeckCard key={deck.id} deck={deck} builder={builder} />
          ))}
        </ul>
      )}
    </Section>
  )
}

/**
 * Edit and Duplicate pass the full deck, because the builder works from its contents, while Delete
 * passes only the id. Deleting happens in onConfirm, so pressing the button merely opens the
 * dialog.
 */
function SavedDeckCard({ deck, builder }: { deck: WorkingDeck; builder: DeckBuilder }) {
  // These calls refer to the stored deck by id and name the target tool, 'hand' or 'board'.
  // Unsaved edits in the builder play no part in them.
  const { syncStored } = useDeckHandOff()
  // The panel takes the li as its element through asChild, so the ul above keeps list items as its
  // direct children. A missing Leader is handled in each place: the name falls back to "No
  // leader", and cardColors is called with the empty value.
  return (
    <Panel asChild className="flex min-w-0 flex-col gap-3">
      <li>
        <div className="flex flex-1 gap-3">
          <LeaderThumb leader={deck.leader} large />
          <div className="min-w-0">
            <h3 className="truncate">{deck.name}</h3>
            <p className="truncate text-ink-soft text-sm">{deck.leader?.name ?? 'No leader'}</p>
            <ColorChips colors={cardColors(deck.leader)} className="mt-1" />
            <p className="mt-1 text-ink-faint text-xs">
              {countCards(deck)} cards · {timeAgo(deck.updatedAt)}
            </p>
          </div>
        </div>
        <div className="flex flex-wrap gap-2 *:grow *:basis-2/5">
          <Button asChild size="sm" variant="ghost" className="min-w-full">
            <Link to="/tools/decks/$deckId" params={{ deckId: deck.id }}>
              Open Profile
            </Link>
          </Button>
          <Button size="sm" onClick={() => builder.loadDeck(deck)}>
            Edit
          </Button>
          <Button size="sm" onClick={() => builder.duplicateDeck(deck)}>
            Duplicate
          </Button>
          <Button size="sm" onClick={() => syncStored(deck.id, 'hand')}>
            Hand Sim
          </Button>
          <Button size="sm" onClick={() => syncStored(deck.id, 'board')}>
            DOZAD Board
          </Button>
          <DeleteDeckDialog
            deck={deck}
            onConfirm={() => builder.deleteSaved(deck.id)}
            trigger={
              <Button size="sm" variant="quiet" className="min-w-full text-bad">
                <Trash2Icon aria-hidden /> Delete
              </Button>
            }
          />
        </div>
      </li>
    </Panel>
  )
}
