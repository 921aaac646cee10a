import { CheckIcon, CircleXIcon } from 'lucide-react'
import { useState } from 'react'
import { Button } from '@/components/ui/button'
import { Field } from '@/components/ui/field'
import { FormFields } from '@/components/ui/form-fields'
import { Textarea } from '@/components/ui/textarea'
import { MAX_SALE_NOTE } from '@/lib/deals/sales/sale-facts'
import { type SaleAnswering, useAnswerSale } from '@/lib/deals/sales/use-answer-sale'

type ReportWording = { label?: string; placeholder: string; rows: number; submitLabel: string }

type SaleAnswerControlsProps = {
  saleId: string
  confirmLabel?: string
  rejectedText?: string
  /** If omitted, the buyer can't report an incorrect price here. */
  report?: ReportWording
}

/** The buttons with which the buyer confirms or rejects a sale. A single click sends the answer. */
export function SaleAnswerControls({
  saleId,
  confirmLabel = 'Confirm',
  rejectedText,
  report,
}: SaleAnswerControlsProps) {
  const answering = useAnswerSale(saleId, rejectedText)
  const [isReporting, setIsReporting] = useState(false)
  if (report && isReporting)
    return <PriceReport {...report} answering={answering} onCancel={() => setIsReporting(false)} />
  return (
    <div className="grid gap-2">
      <div className="flex flex-wrap gap-2.5 *:grow">
        <Button variant="main" {...answering.buttonFor({ kind: 'confirm' })}>
          <CheckIcon aria-hidden />
          {confirmLabel}
        </Button>
        <Button className="text-bad" {...answering.buttonFor({ kind: 'reject' })}>
          <CircleXIcon aria-hidden />
          Reject
        </Button>
      </div>
      {report && (
        <Button size="sm" variant="quiet" disabled={answering.isBusy} onClick={() => setIsReporting(true)}>
          Report incorrect price
        </Button>
      )}
    </div>
  )
}

type PriceReportProps = ReportWording & { answering: SaleAnswering; onCancel: () => void }

function PriceReport({ label, placeholder, rows, submitLabel, answering, onCancel }: PriceReportProps) {
  const [note, setNote] = useState('')
  return (
    <div className="grid gap-2.5">
      <FormFields isSending={answering.isBusy}>
        <Field label={label}>
          <Textarea
            autoFocus
            aria-label={label ?? placeholder}
            rows={rows}
            maxLength={MAX_SALE_NOTE}
            placeholder={placeholder}
            value={note}
            onChange={(event) => setNote(event.target.value)}
          />
        </Field>
      </FormFields>
      <div className="flex gap-2.5 *:flex-1">
        <Button className="text-bad" {...answering.buttonFor({ kind: 'report', note })}>
          {submitLabel}
        </Button>
        <Button disabled={answering.isBusy} onClick={onCancel}>
          Cancel
        </Button>
      </div>
    </div>
  )
}
