import type { FormEvent } from 'react'
import { Button } from '@/components/ui/button'
import { Dialog, DialogBody, DialogContent, DialogFooter } from '@/components/ui/dialog'
import { Field } from '@/components/ui/field'
import { FormFields } from '@/components/ui/form-fields'
import { Input } from '@/components/ui/input'
import { Textarea } from '@/components/ui/textarea'
import type { PromptField } from '@/lib/deals/lifecycle/deal-actions'

type DealPromptDialogProps = {
  title: string
  fields: PromptField[]
  entries: Record<string, string>
  onEntriesChange: (entries: Record<string, string>) => void
  isBusy: boolean
  onConfirm: () => void
  onClose: () => void
}

/** Asks for the details of a step. None of them is required. */
export function DealPromptDialog({
  title,
  fields,
  entries,
  onEntriesChange,
  isBusy,
  onConfirm,
  onClose,
}: DealPromptDialogProps) {
  function submit(event: FormEvent) {
    event.preventDefault()
    onConfirm()
  }

  return (
    <Dialog open onOpenChange={onClose}>
      <DialogContent title={title}>
        <form className="contents" onSubmit={submit}>
          <DialogBody>
            <FormFields isSending={isBusy}>
              {fields.map(({ key, label, kind, ...hints }) => {
                const control = {
                  ...hints,
                  value: entries[key] ?? '',
                  onChange: (event: { target: { value: string } }) =>
                    onEntriesChange({ ...entries, [key]: event.target.value }),
                }
                return (
                  <Field key={key} label={label}>
                    {kind === 'long-text' ? (
                      <Textarea {...control} />
                    ) : (
                      <Input type={kind === 'date-time' ? 'datetime-local' : 'text'} {...control} />
                    )}
                  </Field>
                )
              })}
            </FormFields>
          </DialogBody>
          <DialogFooter>
            <Button onClick={onClose}>Back</Button>
            <Button type="submit" variant="main" busy={isBusy}>
              Confirm
            </Button>
          </DialogFooter>
        </form>
      </DialogContent>
    </Dialog>
  )
}
