import { useMutation, useQueryClient } from '@tanstack/react-query'
import { type FormEvent, useId, useState } from 'react'
import { FactBox } from '@/components/providers/FactBox'
import { Button } from '@/components/ui/button'
import { Field } from '@/components/ui/field'
import { Input } from '@/components/ui/input'
import { failureMessage } from '@/lib/base/message-of'
import {
  CARD_IMAGES_KEY,
  isStarterSet,
  runBackfill,
  setCoverageQuery,
} from '@/lib/staff/card-upkeep/card-upkeep-queries'
import { BackfillReport, type Report } from './BackfillReport'

const SUGGESTED_SETS = Object.entries({ OP: 13, ST: 30, EB: 2, PRB: 2 }).flatMap(([family, length]) =>
  Array.from({ length }, (_, place) => family + String(place + 1).padStart(2, '0')),
)

export type BackfillForm = { setCode: string; from: string; to: string }

const readNumber = (text: string) => Math.max(1, Number(text) || 1)

export function BackfillBox({
  form,
  onChange,
}: {
  form: BackfillForm
  onChange: (form: BackfillForm) => void
}) {
  const queryClient = useQueryClient()
  const suggestionsId = useId()
  const [report, setReport] = useState<Report>()
  const backfill = useMutation({
    mutationFn: runBackfill,
    onSuccess(answer) {
      setReport(answer)
      for (const queryKey of [setCoverageQuery().queryKey, CARD_IMAGES_KEY])
        void queryClient.invalidateQueries({ queryKey })
    },
  })

  function submit(event: FormEvent) {
    event.preventDefault()
    backfill.mutate({
      setCode: form.setCode,
      fromNumber: readNumber(form.from),
      toNumber: readNumber(form.to),
    })
  }

  const numberField = (name: 'from' | 'to', label: string) => (
    <Field label={label}>
      <Input
        type="number"
        min={1}
        max={500}
        value={form[name]}
        onChange={(event) => onChange({ ...form, [name]: event.target.value })}
        onBlur={() => onChange({ ...form, [name]: String(readNumber(form[name])) })}
      />
    </Field>
  )

  return (
    <FactBox title="Backfill from DOZAD API" className="gap-2">
      <form noValidate className="grid grid-cols-2 items-end gap-2 text-ink sm:grid-cols-4" onSubmit={submit}>
        <Field label="Set" className="max-sm:col-span-full">
          <Input
            list={suggestionsId}
            placeholder="OP13"
            value={form.setCode}
            onChange={(event) => onChange({ ...form, setCode: event.target.value })}
          />
        </Field>
        {numberField('from', 'From #')}
        {numberField('to', 'To #')}
        <Button type="submit" variant="main" className="max-sm:col-span-full" busy={backfill.isPending}>
          Run backfill
        </Button>
      </form>
      <datalist id={suggestionsId}>
        {SUGGESTED_SETS.map((set) => (
          <option key={set} value={set} />
        ))}
      </datalist>
      <p>
        {isStarterSet(form.setCode)
          ? 'ST sets pull from the official Bandai cardlist (DOZAD API has no starter decks). Range inputs are ignored.'
          : 'Capped at 160 numbers per run to stay within the request budget. Re-run with a higher start number to continue.'}{' '}
        This overwrites corrections of these cards, too.
      </p>
      {backfill.isError && (
        <p role="alert" className="text-bad">
          {failureMessage(backfill.error, 'Backfill failed')}
        </p>
      )}
      {report && <BackfillReport report={report} />}
    </FactBox>
  )
}
