import { useState } from 'react'
import { SafetyReminder } from '@/components/deals/SafetyReminder'
import { Button } from '@/components/ui/button'
import { ChoiceField } from '@/components/ui/choice-field'
import { Dialog, DialogBody, DialogContent, DialogFooter } from '@/components/ui/dialog'
import { Field } from '@/components/ui/field'
import { FormFields } from '@/components/ui/form-fields'
import { Textarea } from '@/components/ui/textarea'
import { useSignInGate } from '@/lib/accounts/auth/use-sign-in-gate'
import { useSaveRow } from '@/lib/backend/use-save-row'
import { MAX_DETAILS, REPORT_REASONS, type Report, sendReport } from '@/lib/listings/page/listing-reports'

type ReportDialogProps = { listingId: string; open: boolean; onOpenChange: (open: boolean) => void }

export function ReportDialog({ listingId, open, onOpenChange }: ReportDialogProps) {
  const [reason, setReason] = useState<string>(REPORT_REASONS[0].value)
  const [details, setDetails] = useState('')
  const passGate = useSignInGate(`/listing/${listingId}`)
  const report = useSaveRow({
    mutationFn: (filled: Report, row) => sendReport(row, filled),
    success: 'Report submitted. Our team will review it.',
    onSuccess: () => {
      onOpenChange(false)
      setDetails('')
    },
  })

  function submit() {
    const reporterId = passGate()
    if (reporterId) report.mutate({ listingId, reporterId, reason, details })
  }

  return (
    <Dialog open={open} onOpenChange={onOpenChange}>
      <DialogContent title="Report listing">
        <DialogBody>
          <SafetyReminder variant="fake" />
          <FormFields isSending={report.isPending}>
            <ChoiceField label="Reason" choices={REPORT_REASONS} value={reason} onChange={setReason} />
            <Field label="Details">
              <Textarea
                rows={4}
                maxLength={MAX_DETAILS}
                placeholder="Add any details (optional)"
                value={details}
                onChange={(event) => setDetails(event.target.value)}
              />
            </Field>
          </FormFields>
        </DialogBody>
        <DialogFooter>
          <Button variant="main" busy={report.isPending} onClick={submit}>
            Submit report
          </Button>
        </DialogFooter>
      </DialogContent>
    </Dialog>
  )
}
