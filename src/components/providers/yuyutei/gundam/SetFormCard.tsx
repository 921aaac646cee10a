/*
 * Adds a Gundam set or updates one, through a form whose values belong to the parent. Typing goes
 * up through onChange and comes back as props, which lets the parent fill the form from an
 * existing set. Submitting checks the required fields, saves the form and then asks the parent to
 * clear it.
 */
import { useQuery } from '@tanstack/react-query'
import type { FormEvent, Ref } from 'react'
import { ConsoleCard } from '@/components/providers/ConsoleCard'
import { Button } from '@/components/ui/button'
import { Field } from '@/components/ui/field'
import { Input } from '@/components/ui/input'
import { Switch } from '@/components/ui/switch'
import { toast } from '@/lib/base/toast'
import { useConsoleAction } from '@/lib/providers/use-console-action'
import { saveSet } from '@/lib/providers/yuyutei/gundam-queries'
import { shopOriginQuery } from '@/lib/providers/yuyutei/shop-queries'

/**
 * Serves as the starting value, as the value after a save, and as the source of the form's type.
 * New sets are active unless switched off.
 */
export const EMPTY_SET_FORM = { setCode: '', setName: '', url: '', isActive: true }

type SetForm = typeof EMPTY_SET_FORM
type SetFormCardProps = { form: SetForm; onChange: (form: SetForm) => void; codeInput: Ref<HTMLInputElement> }

export function SetFormCard({ form, onChange, codeInput }: SetFormCardProps) {
  const { data: origin = '' } = useQuery(shopOriginQuery())
  // Clearing waits for the answer, so the typed values stay in the fields while the save is
  // pending.
  const save = useConsoleAction(saveSet, { onAnswer: () => onChange(EMPTY_SET_FORM) })
  // Shown both in the card's note and as the URL field's placeholder.
  const example = `${origin}/sell/gcg/s/gd04`
  // Merges the changed fields into the form of the current render. Two calls in one event would
  // both start from that same form, and the later would undo the earlier, so pass fields that
  // change together in one call.
  const change = (values: Partial<SetForm>) => onChange({ ...form, ...values })

  function submit(event: FormEvent) {
    event.preventDefault()
    // Trimming serves only the test, so that a field with nothing but spaces counts as empty. The
    // form itself is sent as it stands. The name isn't tested, since it is optional.
    if (form.setCode.trim() && form.url.trim()) save.mutate(form)
    else toast.error('Set code and URL are required')
  }

  // The set code is uppercased on each change, so typing gd04 gives GD04. Codes filled in by the
  // parent don't pass through that handler and appear as stored.
  return (
    <ConsoleCard title="Add / Update Gundam Set" note={`Use Yuyutei sell page URLs (e.g. ${example}).`}>
      <form onSubmit={submit} className="grid grid-cols-2 items-center gap-3">
        <Field label="Set code">
          <Input
            ref={codeInput}
            placeholder="GD04"
            value={form.setCode}
            onChange={(event) => change({ setCode: event.target.value.toUpperCase() })}
          />
        </Field>
        <Field label="Set name">
          <Input
            placeholder="Optional"
            value={form.setName}
            onChange={(event) => change({ setName: event.target.value })}
          />
        </Field>
        <Field label="Yuyutei URL" className="col-span-2">
          <Input
            inputMode="url"
            autoCapitalize="none"
            placeholder={example}
            value={form.url}
            onChange={(event) => change({ url: event.target.value })}
          />
        </Field>
        <Switch
          label="Active"
          className="justify-self-start"
          checked={form.isActive}
          onChange={(event) => change({ isActive: event.target.checked })}
        />
        <Button type="submit" variant="main" className="justify-self-end" busy={save.isPending}>
          Save
        </Button>
      </form>
    </ConsoleCard>
  )
}
