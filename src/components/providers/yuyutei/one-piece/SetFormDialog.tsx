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
import { Input } from '@/components/ui/input'
import type { RegistrySet } from '@/lib/providers/yuyutei/registry.server'
import type { SetInput } from '@/lib/providers/yuyutei/registry-schema'
import { shopOriginQuery } from '@/lib/providers/yuyutei/shop-queries'

type SetFormProps = {
  initial?: RegistrySet
  onSubmit: (values: SetInput) => Promise<unknown>
  submitting: boolean
}

export function SetFormDialog({ trigger, onSubmit, ...form }: SetFormProps & { trigger: ReactNode }) {
  const [isOpen, setIsOpen] = useState(false)

  // A failure has said itself why, and leaves the form as it is.
  const submit = (values: SetInput) =>
    onSubmit(values).then(
      () => setIsOpen(false),
      () => {},
    )

  return (
    <Dialog open={isOpen} onOpenChange={setIsOpen}>
      <DialogTrigger asChild>{trigger}</DialogTrigger>
      <DialogContent title={form.initial ? 'Edit Set' : 'Add Set'}>
        <SetForm {...form} onSubmit={submit} />
      </DialogContent>
    </Dialog>
  )
}

/** Exists while the dialog is open, and so starts afresh each time. */
function SetForm({ initial, onSubmit, submitting }: SetFormProps) {
  const { data: origin = '' } = useQuery(shopOriginQuery())
  const [code, setCode] = useState(initial?.set_code ?? '')
  const [name, setName] = useState(initial?.set_name ?? '')
  const [url, setUrl] = useState(initial?.yuyutei_url ?? '')
  const [isActive, setIsActive] = useState(initial?.is_active ?? true)

  function submit(event: FormEvent) {
    event.preventDefault()
    void onSubmit({
      setCode: code.trim().toUpperCase(),
      setName: name.trim() || null,
      url: url.trim(),
      isActive,
    })
  }

  return (
    <form className="contents" onSubmit={submit}>
      <DialogBody>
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
      </DialogBody>
      <DialogFooter>
        <DialogClose asChild>
          <Button>Cancel</Button>
        </DialogClose>
        <Button type="submit" variant="main" busy={submitting} disabled={!code.trim() || !url.trim()}>
          Save
        </Button>
      </DialogFooter>
    </form>
  )
}
