import { useState } from 'react'
import { FormDialog } from '@/components/ui/form-dialog'
import { Textarea } from '@/components/ui/textarea'
import type { DeckVisibility } from '@/lib/decks/library/deck-file'
import { listOf, type SavedDeck } from '@/lib/decks/publishing/saved-deck'
import { useConsoleAction } from '@/lib/providers/use-console-action'
import { type DeckForm, editDeck } from '@/lib/staff/card-upkeep/deck-library-queries'
import { DeckFields } from './DeckFields'

export function EditDeckDialog({ deck, onClose }: { deck: SavedDeck; onClose: () => void }) {
  const [form, setForm] = useState<DeckForm>({
    name: deck.deck_name,
    visibility: deck.visibility as DeckVisibility,
    format: deck.format,
    text: listOf(deck),
  })
  const [notes, setNotes] = useState(deck.notes ?? '')
  const edit = useConsoleAction(editDeck)
  return (
    <FormDialog
      title="Edit deck"
      submitLabel="Save"
      isSaving={edit.isPending}
      // `onSuccess` is passed to `mutate`, which doesn't call it after unmounting: another deck's dialog may
      // be open by then.
      onSubmit={() => edit.mutate({ deck, form, notes }, { onSuccess: onClose })}
      onClose={onClose}
    >
      <DeckFields form={form} onChange={setForm} textLabel="Deck list" rows={10} />
      <Textarea
        aria-label="Notes"
        placeholder="Notes"
        className="shrink-0"
        rows={2}
        value={notes}
        onChange={(event) => setNotes(event.target.value)}
      />
    </FormDialog>
  )
}
