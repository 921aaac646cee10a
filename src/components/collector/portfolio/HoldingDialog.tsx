import { type ReactNode, useRef } from 'react'
import { Button } from '@/components/ui/button'
import { Dialog, DialogBody, DialogContent, DialogFooter } from '@/components/ui/dialog'

type HoldingDialogProps = {
  title: string
  description: string
  saveLabel: string
  savingLabel: string
  /** Calls `onSettled` when the write has ended, either way. */
  onSave: (callbacks: { onSettled: () => void }) => void
  isSaving: boolean
  onClose: () => void
  children: ReactNode
}

export const ADD_WORDS = {
  title: 'Add to Portfolio',
  saveLabel: 'Add to Portfolio',
  savingLabel: 'Adding...',
}

/** The frame of the dialogs that add and edit a holding. */
export function HoldingDialog(props: HoldingDialogProps) {
  const { title, description, saveLabel, savingLabel, onSave, isSaving, onClose, children } = props
  // `isSaving` arrives a moment after the click, which is too late for a double one.
  const isSent = useRef(false)

  function save() {
    if (isSent.current) return
    isSent.current = true
    onSave({
      onSettled: () => {
        isSent.current = false
      },
    })
  }

  return (
    <Dialog open onOpenChange={onClose}>
      <DialogContent title={title} description={description}>
        <form
          className="contents"
          onSubmit={(event) => {
            event.preventDefault()
            save()
          }}
        >
          <DialogBody>{children}</DialogBody>
          <DialogFooter className="*:first:flex-none">
            <Button onClick={onClose}>Cancel</Button>
            <Button type="submit" variant="main" busy={isSaving} busyLabel={savingLabel}>
              {saveLabel}
            </Button>
          </DialogFooter>
        </form>
      </DialogContent>
    </Dialog>
  )
}
