import type { ReactNode } from 'react'
import { AlertDialog } from '@/components/ui/alert-dialog'
import type { LocalDeck } from '@/lib/decks/store/local-deck'

type DeleteDeckDialogProps = {
  deck: Pick<LocalDeck, 'name' | 'publishedBy'>
  /** The text after the deck's name, which says what happens to the deck. */
  effect?: string
  onConfirm: () => Promise<unknown>
  trigger: ReactNode
}

export function DeleteDeckDialog({
  deck,
  effect = "will be removed from My Decks and from any synced tool. This can't be undone.",
  onConfirm,
  trigger,
}: DeleteDeckDialogProps) {
  return (
    <AlertDialog
      title="Delete this deck?"
      description={
        <>
          <strong>{deck.name}</strong> {effect}
          {deck.publishedBy && ' Its published version will be taken down too.'}
        </>
      }
      confirmLabel="Delete deck"
      onConfirm={onConfirm}
      trigger={trigger}
    />
  )
}
