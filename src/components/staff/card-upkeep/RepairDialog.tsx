/*
 * Fills in the details of a reported card by hand and saves them together with the report's id.
 * The stored row for the code is fetched first, the form then starts from it or from the bare
 * code, and saving closes the dialog on success. Until the fetch has answered, the fields are
 * hidden and saving is blocked, so a slow answer cannot be overwritten with blank values.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { Loaded } from '@/components/providers/Loaded'
import { FormDialog } from '@/components/ui/form-dialog'
import { useConsoleAction } from '@/lib/providers/use-console-action'
import { type CardDraft, draftFromRow, toDraft } from '@/lib/staff/card-upkeep/card-draft'
import { repairReport } from '@/lib/staff/card-upkeep/card-form-actions'
import { type QueueRow, storedCardQuery } from '@/lib/staff/card-upkeep/card-upkeep-queries'
import { CardFields, type FieldLook } from './CardFields'

/**
 * The keys name the draft's properties, and the order here is the order in which the list is
 * handed to the form.
 */
const FIELDS: FieldLook[] = [
  { name: 'name', label: 'Name *' },
  { name: 'type', label: 'Type', options: ['LEADER', 'CHARACTER', 'EVENT', 'STAGE', 'DON!!'] },
  { name: 'color', label: 'Color', placeholder: 'Red / Blue / …' },
  { name: 'rarity', label: 'Rarity', placeholder: 'L / C / UC / R / SR / SEC' },
  { name: 'cost', label: 'Cost' },
  { name: 'power', label: 'Power' },
  { name: 'counter', label: 'Counter' },
  { name: 'imageUrl', label: 'Image URL' },
  { name: 'traits', label: 'Traits (comma-separated)', placeholder: 'Straw Hat Crew, Captain', full: true },
  { name: 'effect', label: 'Effect', full: true, rows: 5 },
]

/**
 * Adds a card that was reported as missing. If it was imported in the meantime, the form starts from its row.
 */
export function RepairDialog({ row, onClose }: { row: QueueRow; onClose: () => void }) {
  const stored = useQuery(storedCardQuery(row.card_code))
  // Stays undefined until the first change. From then on it holds the whole draft, so a later
  // refetch of the row cannot replace what has been typed.
  const [edited, setEdited] = useState<CardDraft>()
  const repair = useConsoleAction(repairReport)

  // An empty answer means that no row exists, which is different from undefined, meaning not
  // loaded yet. Only the undefined case blocks the submit button below.
  const start = stored.data ? draftFromRow(stored.data) : toDraft({ code: row.card_code })
  // The type is raised to upper case to match the options of the select: "Leader" becomes
  // "LEADER". An empty type becomes "CHARACTER". The operator has to be the one that also catches
  // an empty string, since the type is a string and not null here.
  const draft = edited ?? { ...start, type: start.type.toUpperCase() || 'CHARACTER' }
  return (
    <FormDialog
      title={`Repair ${row.card_code}`}
      description="Enter card details manually to add it to the card database."
      submitLabel="Save & Resolve"
      isSaving={repair.isPending}
      canSubmit={stored.data !== undefined}
      onSubmit={() => repair.mutate({ reportId: row.id, draft }, { onSuccess: onClose })}
      onClose={onClose}
    >
      <Loaded query={stored}>
        {() => <CardFields fields={FIELDS} draft={draft} onChange={setEdited} />}
      </Loaded>
    </FormDialog>
  )
}
