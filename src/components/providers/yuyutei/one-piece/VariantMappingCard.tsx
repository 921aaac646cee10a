/*
 * Looks up a base card by its code and shows the workspace for mapping its tiles to variants. What
 * is typed and what is loaded are separate states: submitting the form copies the first into the
 * second, which drives the query. Once the data is there, `MappingWorkspace` takes over.
 */
import { useQuery } from '@tanstack/react-query'
import { type FormEvent, useState } from 'react'
import { ConsoleCard } from '@/components/providers/ConsoleCard'
import { Code } from '@/components/providers/cells'
import { Loaded } from '@/components/providers/Loaded'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { Field } from '@/components/ui/field'
import { Input } from '@/components/ui/input'
import { workspaceQuery } from '@/lib/providers/yuyutei/one-piece-queries'
import { MappingWorkspace } from './MappingWorkspace'

export function VariantMappingCard() {
  // Follows the input on each keystroke without causing a fetch.
  const [typed, setTyped] = useState('')
  // The code last submitted, or empty before the first submit. It goes to the query, the badge and
  // the workspace, so they stay in step while another code is being typed.
  const [code, setCode] = useState('')
  // `enabled` holds the query back until a code has been submitted.
  const workspace = useQuery({ ...workspaceQuery(code), enabled: code !== '' })

  function load(event: FormEvent) {
    event.preventDefault()
    // " op14-084 " becomes "OP14-084", so different spellings lead to the same query. Submitting
    // the same code again leaves the state as it is and doesn't by itself start another fetch.
    setCode(typed.trim().toUpperCase())
  }

  return (
    <ConsoleCard
      title="Variant Mapping Review"
      note={
        <>
          Assign Yuyutei price tiles to specific Holvane variant cards (e.g. <Code>OP14-084 P-SR</Code> →{' '}
          <Code>OP14-084_SR</Code>). Unmapped tiles fall back to the base card.
        </>
      }
    >
      <form onSubmit={load} className="flex flex-wrap items-end gap-2">
        <Field label="Base Card Code" className="min-w-32 flex-1 sm:max-w-56">
          <Input
            placeholder="OP14-084"
            className="font-mono uppercase"
            maxLength={32}
            value={typed}
            onChange={(event) => setTyped(event.target.value)}
          />
        </Field>
        <Button type="submit" disabled={!typed.trim()}>
          Load
        </Button>
        {code && <Badge className="my-3.5 font-mono">{code}</Badge>}
      </form>
      {!code && (
        <p className="text-ink-soft text-md">
          Enter a base card code to load Yuyutei tiles and Holvane variants.
        </p>
      )}
      <Loaded query={workspace}>{(loaded) => <MappingWorkspace code={code} workspace={loaded} />}</Loaded>
    </ConsoleCard>
  )
}
