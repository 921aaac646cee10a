/*
 * Compares the card variants the source has for one expansion with those stored and publicly
 * visible, then shows the counts and examples of missing ones. The typed expansion id builds the
 * query, and the Run button fetches it.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { Input } from '@/components/ui/input'
import { lorcanaAuditQuery } from '@/lib/providers/scrydex/paged-queries'
import { ConsoleCard } from '../../ConsoleCard'
import { Code } from '../../cells'
import { FactBox } from '../../FactBox'
import { Loaded } from '../../Loaded'

export function LorcanaAudit() {
  const [expansionId, setExpansionId] = useState('')
  // Built from the current text on every render, so Run asks for whatever the field holds at that
  // moment.
  const query = useQuery(lorcanaAuditQuery(expansionId))
  // Run is disabled without an id because refetch() fetches even when a query is switched off, so
  // the button has to hold back an empty request. It is also disabled during a fetch. The missing
  // badge turns red from 1 upwards. Each example is keyed by variant_key, which must be unique in
  // the list, and a variant without a name is shown as "base".
  return (
    <ConsoleCard title="Variant audit">
      <div className="flex gap-2">
        <Input
          aria-label="Expansion to audit"
          placeholder="Expansion id (e.g. WILD)"
          value={expansionId}
          onChange={({ target }) => setExpansionId(target.value)}
        />
        <Button disabled={!expansionId || query.isFetching} onClick={() => query.refetch()}>
          Run
        </Button>
      </div>
      <Loaded query={query}>
        {(audit) => (
          <>
            <div className="flex flex-wrap gap-2">
              <Badge>Source variants: {audit.source_variants_count}</Badge>
              <Badge>Stored variants: {audit.stored_variants_count}</Badge>
              <Badge>Public visible: {audit.public_visible_variants_count}</Badge>
              <Badge tone={audit.missing_source_variants_count > 0 ? 'bad' : 'neutral'}>
                Missing: {audit.missing_source_variants_count}
              </Badge>
              <Badge>Missing price rows: {audit.missing_price_rows_count}</Badge>
            </div>
            {audit.missing_examples.length > 0 && (
              <FactBox title="Missing/hidden examples">
                {audit.missing_examples.map((row) => (
                  <Code key={row.variant_key}>
                    {row.source_card_id} · {row.source_variant_name ?? 'base'} · {row.exclusion_reason}
                  </Code>
                ))}
              </FactBox>
            )}
          </>
        )}
      </Loaded>
    </ConsoleCard>
  )
}
