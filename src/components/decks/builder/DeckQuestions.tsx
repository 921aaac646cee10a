/*
 * Asks for confirmation when the builder has an open question, either about replacing the Leader
 * or about going over the copy limit. Confirming sends a separate confirm edit with the card from
 * the question.
 */
import { AlertDialog } from '@/components/ui/alert-dialog'
import type { DeckBuilder } from '@/lib/decks/builder/use-deck-builder'

export function DeckQuestions({
  builder: { deck, edit, question, dismissQuestion },
}: {
  builder: DeckBuilder
}) {
  // The question is the only switch: no question, no dialog.
  if (!question) return null
  const { about, card } = question
  // Since open is fixed to true, the dialog can't close by itself. It goes away when
  // dismissQuestion clears the question and the component returns null.
  const asking = { open: true, danger: false, onOpenChange: dismissQuestion }
  return about === 'replaceLeader' ? (
    <AlertDialog
      {...asking}
      title="Replace Leader?"
      description={
        <>
          You already have <strong>{deck.leader?.name}</strong> as the Leader. Replace with{' '}
          <strong>{card.name}</strong>?
        </>
      }
      confirmLabel="Replace Leader"
      onConfirm={() => edit({ type: 'confirmReplaceLeader', card })}
    />
  ) : (
    <AlertDialog
      {...asking}
      title="Exceed the 4-copy limit?"
      description="Maximum 4 copies per card number in official One Piece play. Allowing more is for testing only — the deck won't be tournament legal."
      confirmLabel="Add anyway"
      onConfirm={() => edit({ type: 'confirmCopyOverride', card })}
    />
  )
}
