import { StickyNoteIcon } from 'lucide-react'
import { useState } from 'react'
import { Button } from '@/components/ui/button'
import { Dialog, DialogBody, DialogContent, DialogFooter } from '@/components/ui/dialog'
import { Textarea } from '@/components/ui/textarea'
import { ActionButton } from './ActionButton'
import { useOpenDialog } from './dialog-place'

type NotesDialogProps = {
  title: string
  notes: string
  placeholder?: string
  saveLabel?: string
  /** Answers whether the notes were stored: until they are, the dialog keeps what was written. */
  onSave: (notes: string) => Promise<boolean>
}

export function NotesDialog({ notes, onSave, ...form }: NotesDialogProps) {
  // What was saved holds until the list has been read again: the next notes may be opened before that.
  const [read, setRead] = useState(notes)
  const [stored, setStored] = useState(notes)
  if (read !== notes) {
    setRead(notes)
    setStored(notes)
  }
  const openDialog = useOpenDialog()
  const open = () =>
    openDialog((close) => (
      <Dialog open onOpenChange={close}>
        <DialogContent title={form.title}>
          <NotesForm
            {...form}
            notes={stored}
            onSave={async (text) => {
              if (!(await onSave(text))) return
              setStored(text)
              close()
            }}
          />
        </DialogContent>
      </Dialog>
    ))
  return (
    <ActionButton icon={StickyNoteIcon} aria-haspopup="dialog" onClick={open}>
      Notes
    </ActionButton>
  )
}

/** Exists while the dialog is open, and so starts from the stored notes each time. */
function NotesForm({
  title,
  notes,
  placeholder = 'Internal notes about this listing…',
  saveLabel = 'Save',
  onSave,
}: Omit<NotesDialogProps, 'onSave'> & { onSave: (text: string) => Promise<void> }) {
  const [text, setText] = useState(notes)
  const [isSaving, setIsSaving] = useState(false)

  async function save() {
    setIsSaving(true)
    await onSave(text)
    setIsSaving(false)
  }

  return (
    <>
      <DialogBody>
        <Textarea
          aria-label={title}
          rows={5}
          maxLength={10_000}
          placeholder={placeholder}
          disabled={isSaving}
          value={text}
          onChange={(event) => setText(event.target.value)}
        />
      </DialogBody>
      <DialogFooter>
        <Button variant="main" busy={isSaving} onClick={save}>
          {saveLabel}
        </Button>
      </DialogFooter>
    </>
  )
}
