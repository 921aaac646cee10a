/*
 * Looks up the deck named in the route and shows its full profile, or an empty state if there is
 * none. The outer component reads the store, and the inner one keeps a working copy in state for
 * the sections below it. A rename is written to the store first and reaches that copy only if the
 * write succeeds. One notes editor serves all three notes sections, so they work on the same
 * notes.
 */
import { Link, useParams } from '@tanstack/react-router'
import { ArrowLeftIcon, TriangleAlertIcon } from 'lucide-react'
import { useMemo, useState } from 'react'
import { Button } from '@/components/ui/button'
import { EmptyState } from '@/components/ui/empty-state'
import { toast } from '@/lib/base/toast'
import { useMounted } from '@/lib/base/use-mounted'
import { trySaveDeck } from '@/lib/decks/deck-actions'
import { checkLegality } from '@/lib/decks/profile/legality'
import { useDeckNotes } from '@/lib/decks/profile/use-deck-notes'
import { getDeck } from '@/lib/decks/store/holvane-decks'
import { toStoredDeck, toWorkingDeck, type WorkingDeck } from '@/lib/decks/working-deck'
import { FreeNotes, VersionNotes } from './DeckNotes'
import { DeckOverview } from './DeckOverview'
import { MatchupNotes } from './MatchupNotes'
import { DeleteDeckStrip, TestingShortcuts } from './ProfileActions'
import { ProfileDeckList, ProfileStats, TestingHistory } from './ProfileFigures'

export function DeckProfilePage() {
  const { deckId } = useParams({ from: '/tools/decks/$deckId' })
  const isMounted = useMounted()
  // Decks live in the browser's storage, so the lookup waits until the component has mounted.
  // Until then the result is null, just as for an unknown id.
  const stored = useMemo(() => (isMounted ? getDeck(deckId) : null), [isMounted, deckId])
  if (!stored) return <NotFoundOrLoading deckId={deckId} />
  // The key gives each deck its own `DeckProfile`. `useState` takes its initial value only on
  // mounting, so without the key, moving from one profile to another, as after duplicating a deck,
  // would keep showing the first deck.
  return <DeckProfile key={deckId} storedDeck={toWorkingDeck(stored)} />
}

function DeckProfile({ storedDeck }: { storedDeck: WorkingDeck }) {
  const [deck, setDeck] = useState(storedDeck)
  const notes = useDeckNotes(deck.id)
  // Derived again on each render rather than stored, so it can't fall out of step with `deck`. Its
  // `offColor` part also feeds the figures further down.
  const legality = checkLegality(deck)

  // Trims the name and keeps the current one if nothing is left: ' Red Rush ' becomes 'Red Rush',
  // and '   ' changes nothing in the name. The store is read again here so that everything but the
  // name comes from the stored deck; the working copy is converted only if that deck is gone.
  function commitName(typed: string) {
    const renamed = { ...deck, name: typed.trim() || deck.name, updatedAt: Date.now() }
    // Changes only the name: a list that was typed in the hand tester keeps its own format.
    if (!trySaveDeck({ ...(getDeck(deck.id) ?? toStoredDeck(deck)), name: renamed.name })) return
    // Reached only after a successful save, so the page doesn't show a name that wasn't stored.
    setDeck(renamed)
    toast.success('Deck name updated.')
  }

  return (
    <>
      <div className="mb-3 flex items-center justify-between text-sm">
        <Link to="/tools/deck-builder" className="link inline-flex items-center gap-1.5">
          <ArrowLeftIcon aria-hidden className="size-4" />
          Back to Deck Builder
        </Link>
        <span className="text-ink-faint">Deck Profile</span>
      </div>
      <DeckOverview deck={deck} legality={legality} onRename={commitName} />
      <TestingShortcuts deck={deck} />
      <ProfileStats deck={deck} offColor={legality.offColor} />
      <ProfileDeckList deck={deck} />
      <FreeNotes notes={notes} />
      <MatchupNotes notes={notes} />
      <VersionNotes notes={notes} />
      <TestingHistory deckId={deck.id} />
      <DeleteDeckStrip deck={deck} />
    </>
  )
}

/**
 * Stands in for both cases in which `stored` is null: before mounting, and when no deck has this
 * id.
 */
function NotFoundOrLoading({ deckId }: { deckId: string }) {
  return (
    <EmptyState
      icon={TriangleAlertIcon}
      title="Deck not found"
      action={
        <Button asChild variant="main">
          <Link to="/tools/deck-builder">Back to Deck Builder</Link>
        </Button>
      }
    >
      No saved deck matches id <code className="wrap-anywhere">{deckId}</code> on this device. Decks are
      stored locally in your browser.
    </EmptyState>
  )
}
