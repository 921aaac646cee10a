import type { ReactNode } from 'react'
import { Button } from '@/components/ui/button'
import { Dialog, DialogBody, DialogContent, DialogFooter } from '@/components/ui/dialog'
import { FormFields } from './form-fields'

type FormDialogProps = {
  title: ReactNode
  description?: ReactNode
  submitLabel: string
  /** The submit button's label while it saves. */
  savingLabel?: string
  isSaving?: boolean
  canSubmit?: boolean
  onSubmit: () => void
  onClose: () => void
  children: ReactNode
}

/** A dialog with fields, "Cancel" and one button that saves them. It is open as long as it is rendered. */
export function FormDialog(props: FormDialogProps) {
  const { title, description, submitLabel, savingLabel, isSaving, canSubmit = true } = props
  const { onSubmit, onClose, children } = props
  return (
    <Dialog open onOpenChange={onClose}>
      <DialogContent title={title} description={description}>
        <form
          className="contents"
          onSubmit={(event) => {
            event.preventDefault()
            onSubmit()
          }}
        >
          <DialogBody>
            <FormFields isSending={isSaving}>{children}</FormFields>
          </DialogBody>
          <DialogFooter className="*:first:flex-none">
            <Button disabled={isSaving} onClick={onClose}>
              Cancel
            </Button>
            <Button
              type="submit"
              variant="main"
              busy={isSaving}
              busyLabel={savingLabel}
              disabled={!canSubmit}
            >
              {submitLabel}
            </Button>
          </DialogFooter>
        </form>
      </DialogContent>
    </Dialog>
  )
}
