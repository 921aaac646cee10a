import { useQueryClient } from '@tanstack/react-query'
import { XIcon } from 'lucide-react'
import { type RefObject, useRef, useState } from 'react'
import { ActionButton } from '@/components/staff/ActionButton'
import { useOpenDialog } from '@/components/staff/dialog-host'
import { Button } from '@/components/ui/button'
import { Dialog, DialogBody, DialogClose, DialogContent, DialogFooter } from '@/components/ui/dialog'
import { Field } from '@/components/ui/field'
import { FormFields } from '@/components/ui/form-fields'
import { Notice } from '@/components/ui/notice'
import { RadioCards } from '@/components/ui/radio-cards'
import { Textarea } from '@/components/ui/textarea'
import { moderate } from '@/lib/staff/moderation/moderation-actions'
import { type AdminListing, adminListingQuery } from '@/lib/staff/moderation/moderation-queries'
import {
  composeRejectionReason,
  PRESET_REASONS,
  type PresetReason,
} from '@/lib/staff/moderation/rejection-reason'
import { useStaffAction } from '@/lib/staff/staff-action'

type Listing = { id: string; status: string }
type Draft = { preset: PresetReason; details: string }

const NO_DRAFT: Draft = { preset: PRESET_REASONS[0], details: '' }

/** A button that opens the form. Its input is remembered until the rejection is saved. */
export function RejectListingDialog({ listing }: { listing: Listing }) {
  const openDialog = useOpenDialog()
  const kept = useRef(NO_DRAFT)
  return (
    <ActionButton
      icon={XIcon}
      variant="ghost"
      aria-haspopup="dialog"
      onClick={() => openDialog((close) => <RejectionForm listing={listing} kept={kept} onClose={close} />)}
    >
      Reject
    </ActionButton>
  )
}

type RejectionFormProps = { listing: Listing; kept: RefObject<Draft>; onClose: () => void }

/** The form for the reason, which the seller can read. */
function RejectionForm({ listing, kept, onClose }: RejectionFormProps) {
  const queryClient = useQueryClient()
  /**
   * The listing as refetched after a failed rejection, if its status has changed; `null` if it was deleted.
   */
  const [changed, setChanged] = useState<AdminListing | null>()
  const seen = changed ?? listing
  const { run, isRunning } = useStaffAction()
  const [draft, setDraft] = useState(() => kept.current)
  const { preset, details } = draft
  const isOther = preset === 'Other'
  const reason = composeRejectionReason(preset, details)

  async function confirm() {
    if (await run(moderate(seen, { status: 'rejected', rejection_reason: reason }, 'Rejected'))) {
      kept.current = NO_DRAFT
      return onClose()
    }
    const current = await queryClient.fetchQuery(adminListingQuery(listing.id)).catch(() => undefined)
    if (current !== undefined && current?.status !== seen.status) setChanged(current)
  }

  function write(changes: Partial<Draft>) {
    kept.current = { ...draft, ...changes }
    setDraft(kept.current)
  }

  return (
    <Dialog open onOpenChange={onClose}>
      <DialogContent title="Reject listing">
        <DialogBody>
          <FormFields isSending={isRunning}>
            <Field label="Reason (shown to seller)">
              <RadioCards
                options={PRESET_REASONS.map((value) => ({ value, label: value }))}
                value={preset}
                onValueChange={(chosen) => write({ preset: chosen })}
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
                onChange={(event) => write({ details: event.target.value })}
                placeholder={
                  isOther
                    ? 'Describe the problem so the seller can fix it…'
                    : 'Add specifics to help the seller fix the issue…'
                }
              />
            </Field>
          </FormFields>
        </DialogBody>
        {changed !== undefined && (
          <Notice tone="warn" className="mx-4 sm:mx-5">
            <p role="status">
              {changed
                ? `This listing has changed. It is now: ${changed.status}`
                : 'This listing was deleted.'}
            </p>
          </Notice>
        )}
        <DialogFooter>
          <DialogClose asChild>
            <Button>Cancel</Button>
          </DialogClose>
          <Button variant="danger" disabled={!reason || changed === null} busy={isRunning} onClick={confirm}>
            Reject listing
          </Button>
        </DialogFooter>
      </DialogContent>
    </Dialog>
  )
}
