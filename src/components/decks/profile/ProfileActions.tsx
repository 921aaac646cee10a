/*
 * Offers the actions that lead away from a deck profile: testing, duplicating, exporting and
 * deleting. Testing passes on only the deck's id, whereas duplicating and exporting use the
 * working deck received from the parent. Duplicating moves to the new deck's profile, and deleting
 * returns to the builder after the deck and its notes are gone. Both of these stop early if the
 * store operation doesn't succeed.
 */
import { Link, useNavigate } from '@tanstack/react-router'
import { CopyIcon, HandIcon, SwordsIcon, UploadIcon } from 'lucide-react'
import { Button } from '@/components/ui/button'
import { Section } from '@/components/ui/section'
import { usePageSignal } from '@/lib/app/router/use-page-signal'
import { toast } from '@/lib/base/toast'
import { exportList, saveDeckTo } from '@/lib/decks/deck-actions'
import { deleteNotes } from '@/lib/decks/profile/deck-notes'
import { useDeckHandOff } from '@/lib/decks/use-deck-hand-off'
import { useDeleteDeck } from '@/lib/decks/use-delete-deck'
import { copyOfDeck, type WorkingDeck } from '@/lib/decks/working-deck'
import { DeleteDeckDialog } from '../DeleteDeckDialog'

export function TestingShortcuts({ deck }: { deck: WorkingDeck }) {
  const navigate = useNavigate()
  const { syncStored } = useDeckHandOff()

  // Goes on with what `saveDeckTo` returns, not with the copy passed in, so the route gets the id
  // of the deck as saved. Without a result there is no success message, and the user stays on this
  // profile.
  function duplicateDeck() {
    const copy = saveDeckTo(copyOfDeck(deck))
    if (!copy) return
    toast.success('Deck duplicated.')
    void navigate({ to: '/tools/decks/$deckId', params: { deckId: copy.id } })
  }

  return (
    <Section title="Testing">
      <div className="flex flex-wrap gap-2 *:grow *:px-3 max-sm:*:basis-2/5">
        <Button variant="main" onClick={() => syncStored(deck.id, 'hand')}>
          <HandIcon aria-hidden /> Test Hands
        </Button>
        <Button onClick={() => syncStored(deck.id, 'board')}>
          <SwordsIcon aria-hidden /> Solo Board
        </Button>
        <Button onClick={duplicateDeck}>
          <CopyIcon aria-hidden /> Duplicate
        </Button>
        <Button onClick={() => exportList(deck)}>
          <UploadIcon aria-hidden /> Export
        </Button>
      </div>
      <Link to="/tools/deck-builder" className="link mt-3 inline-block text-sm">
        Edit deck in builder
      </Link>
    </Section>
  )
}

export function DeleteDeckStrip({ deck }: { deck: WorkingDeck }) {
  const navigate = useNavigate()
  const deleteDeck = useDeleteDeck()
  const pageSignal = usePageSignal()

  // Deletes the deck before its notes, so that a deletion that fails or is refused leaves the
  // notes untouched.
  async function confirmDelete() {
    // Taken before the wait, so that it belongs to the page on which the user confirmed. Asking
    // for it afterwards couldn't show that this page had been left in the meantime.
    const signal = pageSignal()
    if (!(await deleteDeck(deck.id))) return
    deleteNotes(deck.id)
    toast.success('Deck deleted.')
    // If the user has moved on while the deck was being deleted, the notes are still removed and
    // the message still appears, but the user isn't pulled away from the page they chose.
    if (!signal.aborted) void navigate({ to: '/tools/deck-builder' })
  }

  return (
    <div className="mt-6 flex items-center justify-between gap-3 rounded-md bg-bad/8 p-3.5">
      <p className="text-ink-soft text-sm">Permanently remove this deck profile.</p>
      <DeleteDeckDialog
        deck={deck}
        effect="will be removed from My Decks, synced tools, and its notes will be deleted. This can't be undone."
        onConfirm={confirmDelete}
        trigger={
          <Button size="sm" variant="danger">
            Delete deck
          </Button>
        }
      />
    </div>
  )
}
