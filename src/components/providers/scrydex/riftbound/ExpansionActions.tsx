/*
 * Draws a card with two actions for one expansion: a sync of its cards and a sync of its current
 * prices. The parent holds the selected id, and this component only reads it to enable the buttons
 * and to send it with a click. The two actions are separate, so one can show as busy while the
 * other stays usable. The answer of the card sync carries diagnostics, which go into local state
 * and appear as a box of figures below the buttons.
 */
import { type ReactNode, useState } from 'react'
import { Button } from '@/components/ui/button'
import { Collapsible } from '@/components/ui/collapsible'
import type { CardSyncDiagnostics } from '@/lib/providers/scrydex/riftbound/riftbound-import.server'
import { syncCards, syncPrices } from '@/lib/providers/scrydex/riftbound/riftbound-queries'
import { useConsoleAction } from '@/lib/providers/use-console-action'
import { ConsoleCard } from '../../ConsoleCard'
import { Code } from '../../cells'
import { Fact, FactBox } from '../../FactBox'
import { ResponseBox } from '../../ResponseBox'

/** `children` is the field that names the expansion. */
export function ExpansionActions({ expansionId, children }: { expansionId: string; children: ReactNode }) {
  // Undefined until a card sync has answered, which keeps the box hidden at first. A new selection
  // does not reset it, so the figures belong to the expansion that the box itself names.
  const [diagnostics, setDiagnostics] = useState<CardSyncDiagnostics>()
  const cards = useConsoleAction(syncCards, { onAnswer: (answer) => setDiagnostics(answer.diagnostics) })
  // Takes no `onAnswer`, so a price sync leaves the diagnostics of the last card sync on screen.
  const prices = useConsoleAction(syncPrices)
  return (
    <ConsoleCard title="Per-expansion actions">
      {children}
      <div className="grid gap-2 *:text-md sm:grid-cols-2">
        <Button
          variant="main"
          disabled={!expansionId}
          busy={cards.isPending}
          onClick={() => cards.mutate(expansionId)}
        >
          Sync Selected Expansion Cards (+ prices)
        </Button>
        <Button disabled={!expansionId} busy={prices.isPending} onClick={() => prices.mutate(expansionId)}>
          Sync Current Prices (selected expansion)
        </Button>
      </div>
      {diagnostics && <Diagnostics run={diagnostics} />}
    </ConsoleCard>
  )
}

/**
 * Only a null or undefined total count becomes "n/a"; a count of 0 is printed as 0.
 * `page_size_mismatch` is both the condition and the text of its warning line. The page breakdown
 * needs at least one page.
 */
function Diagnostics({ run }: { run: CardSyncDiagnostics }) {
  return (
    <FactBox title="Last sync diagnostics">
      <Fact label="Expansion">
        <Code>{run.expansion_id}</Code>
      </Fact>
      <p>
        Requested page size: {run.requested_page_size} · effective: {run.effective_page_size}
      </p>
      <p>
        Pages fetched: {run.pages_fetched} · totalCount: {run.total_count_from_provider ?? 'n/a'}
      </p>
      <p>
        Cards received: {run.cards_received} · upserted: {run.cards_upserted}
      </p>
      <p>Price rows upserted: {run.price_rows_upserted}</p>
      <p>
        Current price requests: {run.current_price_requests} · price history: {run.price_history_requests}
      </p>
      <p>
        Estimated credits: {run.estimated_credits} · actual requests: {run.actual_requests_made}
      </p>
      {run.page_size_mismatch && <p className="text-warn">{run.page_size_mismatch}</p>}
      {run.pages.length > 0 && (
        <Collapsible title="Per-page breakdown">
          <ResponseBox label="Pages" answer={run.pages} />
        </Collapsible>
      )}
    </FactBox>
  )
}
