/*
 * Edits or repairs one card, including its picture, and saves it as a manual correction. The
 * starting values come from the first source that has any: the user's edits, the card's row, a
 * local override, or just the given code and name. The form and the save button wait until a
 * needed row has been fetched. A newly chosen picture is kept apart from the draft and sent as a
 * file with it.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { Loaded } from '@/components/providers/Loaded'
import { FormDialog } from '@/components/ui/form-dialog'
import { resolveCardImage } from '@/lib/catalogue/cards/card-images'
import { getCardOverride } from '@/lib/decks/lookup/card-overrides'
import type { DozadCardRow } from '@/lib/dozad-cards'
import { useConsoleAction } from '@/lib/providers/use-console-action'
import { type CardDraft, draftFromRow, toDraft } from '@/lib/staff/card-upkeep/card-draft'
import { correctCard } from '@/lib/staff/card-upkeep/card-form-actions'
import type { CardPicture } from '@/lib/staff/card-upkeep/card-picture'
import { storedCardQuery } from '@/lib/staff/card-upkeep/card-upkeep-queries'
import { CardFields, type FieldLook, PRINTED_FIELDS } from './CardFields'
import { PictureField } from './PictureField'

const FIELDS: FieldLook[] = [
  { name: 'code', label: 'Code', full: true },
  { name: 'name', label: 'Name', full: true },
  ...PRINTED_FIELDS,
  { name: 'effect', label: 'Effect', full: true, rows: 5 },
]

type RepairOverrideDialogProps = {
  initialCode: string
  initialName: string
  /** The row to edit. Without it, the dialog repairs the card with `initialCode`. */
  existing?: DozadCardRow
  onClose: () => void
}

export function RepairOverrideDialog({
  initialCode,
  initialName,
  existing,
  onClose,
}: RepairOverrideDialogProps) {
  // Read once on mount, so the source of the form cannot change while it is open. When a row is
  // being edited, a local override is left out of account.
  const [override] = useState(() => (existing ? null : getCardOverride(initialCode)))
  // Loads the card's row first: starting from empty or outdated fields would undo the catalogue's data.
  const needsRow = !override && initialCode !== ''
  // Stays idle when an override exists or there is no code to look up. It does run when an
  // existing row was passed in, to get its current state.
  const stored = useQuery({ ...storedCardQuery(initialCode), enabled: needsRow })
  // The freshly loaded row wins over the one passed in, which only serves when the fetch finds
  // nothing.
  const row = stored.data ?? existing
  const [edited, setEdited] = useState<CardDraft>()
  const [picture, setPicture] = useState<CardPicture>()
  const save = useConsoleAction(correctCard)

  // Edits replace the whole draft and not single fields, so once something has been typed the
  // other sources no longer matter.
  const draft =
    edited ?? (row ? draftFromRow(row) : toDraft(override ?? { code: initialCode, name: initialName }))
  // A null answer counts as ready, since it means that the lookup finished without a row. With an
  // empty initial code nothing is fetched and the form is ready at once.
  const isReady = !needsRow || stored.data !== undefined
  return (
    <FormDialog
      title={`${existing ? 'Edit' : 'Repair'} card — ${draft.code}`}
      submitLabel="Save Card"
      isSaving={save.isPending}
      canSubmit={isReady}
      onSubmit={() =>
        save.mutate(
          { draft, file: picture?.file, source: 'manual', openedFor: initialCode },
          { onSuccess: onClose },
        )
      }
      onClose={onClose}
    >
      {isReady ? (
        <>
          <PictureField
            shown={picture?.dataUrl ?? resolveCardImage(row ?? draft)}
            empty="No image"
            maxHeight={200}
            onChoose={setPicture}
          />
          <CardFields fields={FIELDS} draft={draft} onChange={setEdited} />
        </>
      ) : (
        <Loaded query={stored}>{() => null}</Loaded>
      )}
    </FormDialog>
  )
}
