/*
 * Adds a set to the registry or edits an existing one in a dialog. Whether `initial` is given
 * decides the title, whether the code can be changed, and whether an id is sent along. The form
 * copies `initial` into its own state, cleans the values on submit and saves them; once the save
 * succeeds, `onSaved` closes the dialog.
 */
import { useQuery } from '@tanstack/react-query'
import { type FormEvent, type ReactNode, useState } from 'react'
import { Button } from '@/components/ui/button'
import { Checkbox } from '@/components/ui/checkbox'
import {
  Dialog,
  DialogBody,
  DialogClose,
  DialogContent,
  DialogFooter,
  DialogTrigger,
} from '@/components/ui/dialog'
import { Field } from '@/components/ui/field'
import { FormFields } from '@/components/ui/form-fields'
import { Input } from '@/components/ui/input'
import { useConsoleAction } from '@/lib/providers/use-console-action'
import { saveSet } from '@/lib/providers/yuyutei/one-piece-queries'
import type { RegistrySet } from '@/lib/providers/yuyutei/registry.server'
import { shopOriginQuery } from '@/lib/providers/yuyutei/shop-queries'

/**
 * `trigger` is rendered with `asChild`, so it must be a single element that accepts the props of a
 * button.
 */
type SetFormDialogProps = { initial?: RegistrySet; trigger: ReactNode }

export function SetFormDialog({ initial, trigger }: SetFormDialogProps) {
  // The open state is held here so that a successful save can close the dialog from code, besides
  // the usual ways that report through `onOpenChange`.
  const [isOpen, setIsOpen] = useState(false)
  return (
    <Dialog open={isOpen} onOpenChange={setIsOpen}>
      <DialogTrigger asChild>{trigger}</DialogTrigger>
      <DialogContent title={initial ? 'Edit Set' : 'Add Set'}>
        <SetForm initial={initial} onSaved={() => setIsOpen(false)} />
      </DialogContent>
    </Dialog>
  )
}

/** Mounted only while the dialog is open, so that it starts afresh each time. */
function SetForm({ initial, onSaved }: { initial: RegistrySet | undefined; onSaved: () => void }) {
  const save = useConsoleAction(saveSet)
  // Only fills in the placeholder of the URL field, so the form can be used before the origin has
  // loaded.
  const { data: origin = '' } = useQuery(shopOriginQuery())
  // Initial state is read only on the first render, so a refetch of the registry can't overwrite
  // what the admin is typing.
  const [code, setCode] = useState(initial?.set_code ?? '')
  const [name, setName] = useState(initial?.set_name ?? '')
  const [url, setUrl] = useState(initial?.yuyutei_url ?? '')
  // A new set starts as active. `??` keeps a stored `false`, which `||` would turn into `true`.
  const [isActive, setIsActive] = useState(initial?.is_active ?? true)

  // Without `preventDefault` the browser would submit the form itself and reload the page.
  function submit(event: FormEvent) {
    event.preventDefault()
    // The `uppercase` class changes only how the code looks, so the value is converted here: "
    // op17 " is saved as "OP17". A blank name becomes null. When editing, the locked code is still
    // sent, because it is read from state and not from the input.
    const set = {
      setCode: code.trim().toUpperCase(),
      setName: name.trim() || null,
      url: url.trim(),
      isActive,
    }
    // If this form was closed in the meantime, `onSaved` isn't called, so it can't close the next form.
    save.mutate(initial ? { ...set, id: initial.id } : set, { onSuccess: onSaved })
  }

  // The `contents` class gives the form no box of its own, so the body and footer are laid out as
  // if they were direct children of the dialog. The form has to wrap both for the Save button in
  // the footer to submit it. Save needs a code and a URL that aren't just spaces; the name may
  // stay blank.
  return (
    <form className="contents" onSubmit={submit}>
      <DialogBody>
        <FormFields isSending={save.isPending}>
          <Field label="Set Code">
            <Input
              placeholder="OP17"
              className="font-mono uppercase"
              disabled={Boolean(initial)}
              value={code}
              onChange={(event) => setCode(event.target.value)}
            />
          </Field>
          <Field label="Set Name">
            <Input
              placeholder="Awakened Legends"
              value={name}
              onChange={(event) => setName(event.target.value)}
            />
          </Field>
          <Field label="Yuyutei URL" required>
            <Input
              inputMode="url"
              autoCapitalize="none"
              placeholder={`${origin}/sell/opc/s/op17`}
              value={url}
              onChange={(event) => setUrl(event.target.value)}
            />
          </Field>
          <Checkbox
            label="Active (include in “Sync All”)"
            checked={isActive}
            onChange={(event) => setIsActive(event.target.checked)}
          />
        </FormFields>
      </DialogBody>
      <DialogFooter>
        <DialogClose asChild>
          <Button>Cancel</Button>
        </DialogClose>
        <Button type="submit" variant="main" busy={save.isPending} disabled={!code.trim() || !url.trim()}>
          Save
        </Button>
      </DialogFooter>
    </form>
  )
}
