/*
 * Lets an admin edit a card's search aliases as one comma-separated text, which is split into a
 * list again on saving. The dialog closes only after a successful save, so a failed one leaves the
 * typed text in place.
 */
import { useState } from 'react'
import { Field } from '@/components/ui/field'
import { FormDialog } from '@/components/ui/form-dialog'
import { Input } from '@/components/ui/input'
import { splitAtCommas } from '@/lib/base/split-at-commas'
import { updateAliases } from '@/lib/providers/catalogue-imports/pokemon/pokemon-catalogue-queries'
import type { FoundPokemonCard } from '@/lib/providers/catalogue-imports/pokemon/pokemon-lists.server'
import { useConsoleAction } from '@/lib/providers/use-console-action'

export function AliasDialog({ card, onClose }: { card: FoundPokemonCard; onClose: () => void }) {
  // The card is read only on mount, so the parent has to mount the dialog anew for another card.
  // For example, ['Rotom', 'Spin Rotom'] starts as "Rotom, Spin Rotom".
  const [text, setText] = useState(card.search_aliases.join(', '))
  const update = useConsoleAction(updateAliases)
  return (
    <FormDialog
      title="Edit aliases"
      submitLabel="Save"
      isSaving={update.isPending}
      onSubmit={() =>
        update.mutate({ cardId: card.card_id, aliases: splitAtCommas(text) }, { onSuccess: onClose })
      }
      onClose={onClose}
    >
      <Field label={`Aliases for ${card.name} (comma-separated, e.g. "Charizard ex"):`}>
        <Input value={text} onChange={(event) => setText(event.target.value)} />
      </Field>
    </FormDialog>
  )
}
