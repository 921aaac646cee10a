import { XIcon } from 'lucide-react'
import { useState } from 'react'
import { ActionButton } from '@/components/staff/ActionButton'
import { Button } from '@/components/ui/button'
import {
  Dialog,
  DialogBody,
  DialogClose,
  DialogContent,
  DialogFooter,
  DialogTrigger,
} from '@/components/ui/dialog'
import { Field } from '@/components/ui/field'
import { FormFields } from '@/components/ui/form-fields'
import { RadioCards } from '@/components/ui/radio-cards'
import { Textarea } from '@/components/ui/textarea'
import {
  composeRejectionReason,
  PRESET_REASONS,
  type PresetReason,
} from '@/lib/staff/moderation/rejection-reason'
import { useModeration } from '@/lib/staff/moderation/use-moderation'

type RejectListingDialogProps = { listing: { id: string; status: string } }

/** Composes what the seller is told. What was chosen and written is kept until it is stored. */
export function RejectListingDialog({ listing }: RejectListingDialogProps) {
  const { change, isRunning } = useModeration(listing)
  const [isOpen, setIsOpen] = useState(false)
  const [preset, setPreset] = useState<PresetReason>(PRESET_REASONS[0])
  const [details, setDetails] = useState('')
  const isOther = preset === 'Other'
  const reason = composeRejectionReason(preset, details)

  async function confirm() {
    if (!(await change({ status: 'rejected', rejection_reason: reason }, 'Rejected'))) return
    setIsOpen(false)
    setPreset(PRESET_REASONS[0])
    setDetails('')
  }

  return (
    <Dialog open={isOpen} onOpenChange={setIsOpen}>
      <DialogTrigger asChild>
        <ActionButton icon={XIcon} variant="ghost">
          Reject
        </ActionButton>
      </DialogTrigger>
      <DialogContent title="Reject listing">
        <DialogBody>
          <FormFields isSending={isRunning}>
            <Field label="Reason (shown to seller)">
              <RadioCards
                options={PRESET_REASONS.map((value) => ({ value, label: value }))}
                value={preset}
                onValueChange={setPreset}
                className="gap-1.5 *:min-h-11 *:py-2"
              />
            </Field>
            <Field
              label={isOther ? 'Custom reason (required)' : 'Additional details (optional)'}
              required={isOther}
            >
              <Textarea
                rows={3}
                maxLength={1900}
                value={details}
                onChange={(event) => setDetails(event.target.value)}
                placeholder={
                  isOther
                    ? 'Describe the problem so the seller can fix it…'
                    : 'Add specifics to help the seller fix the issue…'
                }
              />
            </Field>
          </FormFields>
        </DialogBody>
        <DialogFooter>
          <DialogClose asChild>
            <Button>Cancel</Button>
          </DialogClose>
          <Button variant="danger" disabled={!reason} busy={isRunning} onClick={confirm}>
            Reject listing
          </Button>
        </DialogFooter>
      </DialogContent>
    </Dialog>
  )
}
