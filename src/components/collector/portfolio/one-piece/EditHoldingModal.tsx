/*
 * Lets the user edit a holding in a dialog and saves the fields that were touched. The form is
 * worked out on each render from the holding and the edits laid over it, so there is no second
 * copy of the holding to keep in step.
 */
import { useState } from 'react'
import { FormDialog } from '@/components/ui/form-dialog'
import { pickEdited } from '@/lib/base/pick-edited'
import { type HoldingForm, readHoldingForm, toPesoText } from '@/lib/collector/portfolio/holding-form'
import { usePortfolioChange } from '@/lib/collector/portfolio/portfolio-queries'
import type { SummaryHolding } from '@/lib/collector/portfolio/summary'
import { updateHolding } from '@/lib/portfolio.functions'
import { HoldingFields } from '../HoldingFields'

export function EditHoldingModal({ holding, onClose }: { holding: SummaryHolding; onClose: () => void }) {
  // Holds just the touched fields. One that is typed back to its old value still counts as
  // touched.
  const [edited, setEdited] = useState<Partial<HoldingForm>>({})
  // The edits must be spread last, or the stored values would overwrite what the user typed. Null
  // dates and notes become empty strings to suit text inputs.
  const form: HoldingForm = {
    quantity: String(holding.quantity),
    condition: holding.condition,
    costBasisPhp: toPesoText(holding.costBasisPhp),
    acquiredAt: holding.acquiredAt ?? '',
    notes: holding.notes ?? '',
    ...edited,
  }
  const saving = usePortfolioChange({
    list: 'portfolio-summary',
    // The whole merged form is read first, then `pickEdited` uses `edited` to choose what is sent
    // along with the id.
    write: () => updateHolding({ data: { id: holding.id, ...pickEdited(readHoldingForm(form), edited) } }),
    success: 'Holding updated',
    failure: 'Failed to update',
  })
  return (
    <FormDialog
      title="Edit Holding"
      description="Update quantity, condition, and cost basis. Cost basis is used to calculate unrealized gain/loss."
      submitLabel="Save Changes"
      savingLabel="Saving..."
      // If this dialog was closed in the meantime, `onClose` isn't called, so it can't close one that was
      // opened later.
      onSubmit={() => saving.mutate(undefined, { onSuccess: onClose })}
      isSaving={saving.isPending}
      onClose={onClose}
    >
      <HoldingFields purpose="edit" form={form} onChange={(change) => setEdited({ ...edited, ...change })} />
    </FormDialog>
  )
}
