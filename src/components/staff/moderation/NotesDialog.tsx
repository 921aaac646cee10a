import { StickyNoteIcon } from 'lucide-react'
import { useState } from 'react'
import { Button } from '@/components/ui/button'
import { Dialog, DialogBody, DialogContent, DialogFooter, DialogTrigger } from '@/components/ui/dialog'
import { Textarea } from '@/components/ui/textarea'
import { ActionButton } from './ActionButton'

type NotesDialogProps = {
  title: string
  notes: string
  /** Answers whether the notes were stored: until they are, the dialog keeps what was written. */
  onSave: (notes: string) => Promise<boolean>
}

export function NotesDialog({ title, notes, onSave }: NotesDialogProps) {
  const [isOpen, setIsOpen] = useState(false)
  return (
    <Dialog open={isOpen} onOpenChange={setIsOpen}>
      <DialogTrigger asChild>
        <ActionButton icon={StickyNoteIcon}>Notes</ActionButton>
      </DialogTrigger>
      <DialogContent title={title}>
        <NotesForm
          title={title}
          notes={notes}
          onSave={async (text) => {
            if (await onSave(text)) setIsOpen(false)
          }}
        />
      </DialogContent>
    </Dialog>
  )
}

/** Exists while the dialog is open, and so starts from the stored notes each time. */
function NotesForm({
  title,
  notes,
  onSave,
}: {
  title: string
  notes: string
  onSave: (text: string) => Promise<void>
}) {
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
          placeholder="Internal notes about this listing…"
          value={text}
          onChange={(event) => setText(event.target.value)}
        />
      </DialogBody>
      <DialogFooter>
        <Button variant="main" busy={isSaving} onClick={save}>
          Save
        </Button>
      </DialogFooter>
    </>
  )
}
