/*
 * Asks for a deck name and hands it to the caller to save. `NameForm` owns the text being typed,
 * and the outer dialog turns the answer of `onSave` into open or closed.
 */
import { type FormEvent, useState } from 'react'
import { Button } from '@/components/ui/button'
import { Dialog, DialogBody, DialogClose, DialogContent, DialogFooter } from '@/components/ui/dialog'
import { Field } from '@/components/ui/field'
import { Input } from '@/components/ui/input'

type SaveDeckDialogProps = {
  open: boolean
  onOpenChange: (open: boolean) => void
  /** Returns whether the deck was saved. */
  onSave: (name: string) => boolean
}

/**
 * The result of `onSave` is inverted for `onOpenChange`: true closes the dialog, while false keeps
 * it open with the typed name still in the field.
 */
export function SaveDeckDialog({ open, onOpenChange, onSave }: SaveDeckDialogProps) {
  return (
    <Dialog open={open} onOpenChange={onOpenChange}>
      <DialogContent title="Save Deck" description="Stored locally on this device.">
        <NameForm onSubmit={(name) => onOpenChange(!onSave(name))} />
      </DialogContent>
    </Dialog>
  )
}

/**
 * The name is passed on exactly as typed, even if it is empty or has spaces around it, so `onSave`
 * has to decide what is acceptable.
 */
function NameForm({ onSubmit }: { onSubmit: (name: string) => void }) {
  const [name, setName] = useState('')

  function submit(event: FormEvent) {
    // Without this, the browser would submit the form itself and reload the page.
    event.preventDefault()
    onSubmit(name)
  }

  return (
    <form className="contents" onSubmit={submit}>
      <DialogBody>
        <Field label="Deck Name">
          <Input
            autoFocus
            maxLength={60}
            placeholder='e.g. "Zoro Aggro", "Purple Luffy", "Pikachu Control"'
            value={name}
            onChange={(event) => setName(event.target.value)}
          />
        </Field>
      </DialogBody>
      <DialogFooter>
        <DialogClose asChild>
          <Button>Cancel</Button>
        </DialogClose>
        <Button type="submit" variant="main">
          Save
        </Button>
      </DialogFooter>
    </form>
  )
}
