import type { ReactNode } from 'react'
import { AlertDialog } from '@/components/ui/alert-dialog'
import type { LocalDeck } from '@/lib/decks/store/local-deck'

type DeleteDeckDialogProps = {
  deck: Pick<LocalDeck, 'name' | 'publishedSnapshotId'>
  /** What else goes, after "will be removed from". */
  places?: string
  onConfirm: () => Promise<unknown>
  trigger: ReactNode
}

export function DeleteDeckDialog({
  deck,
  places = 'My Decks and from any synced tool',
  onConfirm,
  trigger,
}: DeleteDeckDialogProps) {
  return (
    <AlertDialog
      title="Delete this deck?"
      description={
        <>
          <strong>{deck.name}</strong> will be removed from {places}.{' '}
          {deck.publishedSnapshotId && 'Its published version will be taken down too. '}
          This can't be undone.
        </>
      }
      confirmLabel="Delete deck"
      onConfirm={onConfirm}
      trigger={trigger}
    />
  )
}
