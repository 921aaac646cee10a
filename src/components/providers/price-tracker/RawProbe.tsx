/*
 * Lets an admin send one hand-written request to the price provider and inspect what came back.
 * Presets and the two inputs edit the same request state, and only the run button sends it. The
 * answer, or a record built from a thrown error, goes to ProbeResult, which prints the facts that
 * are present.
 */
import { useState } from 'react'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { Field } from '@/components/ui/field'
import { Input } from '@/components/ui/input'
import { failureMessage } from '@/lib/base/message-of'
import { probe } from '@/lib/providers/price-tracker/ppt-queries'
import type { ProbeRecord } from '@/lib/providers/price-tracker/probe.server'
import { useConsoleAction } from '@/lib/providers/use-console-action'
import { ConsoleCard } from '../ConsoleCard'
import { Fact, FactBox } from '../FactBox'
import { ResponseBox } from '../ResponseBox'

/**
 * Serves as the first path, as the placeholder and as the path each preset returns to.
 */
const CARDS_PATH = '/api/v2/cards'
/**
 * Button labels mapped to query strings. The values are already percent-encoded, with %20 for a
 * space, and go into the text field as they are, so a new preset must be encoded too. The first
 * one is also the starting value and the placeholder.
 */
const PRESETS = {
  'search only': 'search=charizard&limit=1',
  'Base Set by numeric setId': 'setId=604&limit=1',
  'Base Set by name': 'set=Base%20Set&limit=1',
  'Crown Zenith by name': 'set=Crown%20Zenith&limit=1',
}

export function RawProbe() {
  // Path and query string are one object, so a preset replaces both at once: choosing one also
  // undoes an edited path. The inputs spread the old request to keep the other half.
  const [request, setRequest] = useState({ path: CARDS_PATH, queryString: PRESETS['search only'] })
  const run = useConsoleAction(probe)
  // Gives both outcomes one shape. A call that throws becomes a record with ok false and a
  // message, and a call that returns is shown as it is, even if the record itself describes a
  // failure. Before the first run it is undefined, and no result is drawn.
  const record = run.isError ? { ok: false, error: failureMessage(run.error, 'Failed') } : run.data
  return (
    <ConsoleCard
      title="Raw API Test"
      note="Read-only probe. Calls PokemonPriceTracker server-side with the configured key. Nothing is saved."
    >
      <div className="flex flex-wrap gap-2">
        {Object.entries(PRESETS).map(([label, queryString]) => (
          <Button key={label} size="sm" onClick={() => setRequest({ path: CARDS_PATH, queryString })}>
            {label}
          </Button>
        ))}
      </div>
      <div className="grid grid-cols-1 gap-3 md:grid-cols-2">
        <Field label="Endpoint path">
          <Input
            placeholder={CARDS_PATH}
            value={request.path}
            onChange={(event) => setRequest({ ...request, path: event.target.value })}
          />
        </Field>
        <Field label="Query string">
          <Input
            placeholder={PRESETS['search only']}
            value={request.queryString}
            onChange={(event) => setRequest({ ...request, queryString: event.target.value })}
          />
        </Field>
      </div>
      <div className="flex items-center gap-2">
        <Badge>GET</Badge>
        <Button size="sm" variant="ghost" busy={run.isPending} onClick={() => run.mutate(request)}>
          Run Raw Test
        </Button>
      </div>
      {record && <ProbeResult record={record} />}
    </ConsoleCard>
  )
}

function ProbeResult({ record }: { record: ProbeRecord }) {
  // The key lists use || and not ??, because joining an empty list gives empty text, which should
  // show a dash too. A latency of 0 or none leaves out the brackets, so the status stands alone.
  // Boolean() keeps the sample payload a mere condition: a falsy payload such as 0 would otherwise
  // be printed by React.
  return (
    <FactBox title="Result">
      <Fact label="Request URL">{record.requestUrl ?? '—'}</Fact>
      <Fact label="Status">
        {record.status ?? '—'} {record.latencyMs ? `(${record.latencyMs}ms)` : ''}
      </Fact>
      <Fact label="Top-level keys">{record.topLevelKeys?.join(', ') || '—'}</Fact>
      <Fact label="Array location">{record.cardsArrayLocation ?? '—'}</Fact>
      <Fact label="Cards detected">{record.cardsDetected ?? 0}</Fact>
      <Fact label="Sample keys">{record.sampleKeys?.join(', ') || '—'}</Fact>
      {record.error && <Fact label="Error">{record.error}</Fact>}
      {record.parseError && <Fact label="Parse error">{record.parseError}</Fact>}
      {Boolean(record.sampleCard) && (
        <>
          <p>Sample card payload:</p>
          <ResponseBox label="Sample card payload" answer={record.sampleCard} />
        </>
      )}
      {record.rawTextPreview && <Fact label="Raw text preview">{record.rawTextPreview}</Fact>}
    </FactBox>
  )
}
