/*
 * Puts together the admin page for syncing Riftbound data from Scrydex. The page itself holds one
 * piece of shared state, the expansion id, which the sync actions and the list of cards without
 * prices both use. The id is typed in the field or picked from the cached expansions further down.
 * The estimate, catalogue and single card sections stand alone, with a mutation of their own.
 */
import { useQuery } from '@tanstack/react-query'
import { PlayIcon } from 'lucide-react'
import { useRef, useState } from 'react'
import { Button } from '@/components/ui/button'
import { Input } from '@/components/ui/input'
import {
  estimateSync,
  statusQuery,
  syncCard,
  syncCatalogue,
  testConnection,
} from '@/lib/providers/scrydex/riftbound/riftbound-queries'
import { useConsoleAction } from '@/lib/providers/use-console-action'
import { ConsoleCard } from '../../ConsoleCard'
import { ConsoleFrame } from '../../ConsoleFrame'
import { Fact, FactBox } from '../../FactBox'
import { StatusCard } from '../StatusCard'
import { ExpansionActions } from './ExpansionActions'
import { MissingPriceCards } from './MissingPriceCards'
import { CachedExpansions, RecentJobs, RiftboundCoverage } from './RiftboundLists'

export function AdminRiftboundScrydexPage() {
  const status = useQuery(statusQuery())
  // Holds the text as typed, so spaces don't disappear under the cursor. The sections that use it
  // get a trimmed copy, and both must get the same one, or they would work on different
  // expansions.
  const [expansionText, setExpansionText] = useState('')
  // The field is created here but placed inside ExpansionActions as a child. The page therefore
  // keeps the ref itself and can reach the field without help from that component.
  const expansionField = useRef<HTMLInputElement>(null)

  // Called by the list of cached expansions. It replaces what was typed and starts no sync: the
  // admin still has to press a button next to the field.
  function chooseExpansion(expansionId: string) {
    setExpansionText(expansionId)
    // Scrolls to the field, which is far above the list.
    expansionField.current?.scrollIntoView({ block: 'center' })
  }

  return (
    <ConsoleFrame title="Riftbound Scrydex" intro="Admin-only sync backbone for Riftbound TCG.">
      <StatusCard query={status} testConnection={testConnection} />
      <CostEstimate />
      <CatalogueSync />
      <ExpansionActions expansionId={expansionText.trim()}>
        <Input
          ref={expansionField}
          aria-label="Expansion ID"
          placeholder="Expansion ID (e.g. ogn)"
          value={expansionText}
          onChange={({ target }) => setExpansionText(target.value)}
        />
      </ExpansionActions>
      <MissingPriceCards expansionId={expansionText.trim()} />
      <SingleCardSync />
      <RiftboundCoverage />
      <CachedExpansions onUse={chooseExpansion} />
      <RecentJobs />
    </ConsoleFrame>
  )
}

/**
 * Needs no state for the estimate, because the mutation keeps its latest answer as data. Nothing
 * but the button shows before the first answer. The figures are printed as the server gave them,
 * with no sums made here, so changing how credits are worked out is a matter for the server
 * function.
 */
function CostEstimate() {
  const { data: estimate, isPending, mutate } = useConsoleAction(estimateSync)
  return (
    <ConsoleCard title="Sync cost estimate">
      <Button size="sm" className="justify-self-start" busy={isPending} onClick={() => mutate()}>
        Estimate Riftbound Sync Cost
      </Button>
      {estimate && (
        <FactBox title="Estimate">
          <Fact label="Expansions in cache">{estimate.totalExpansions}</Fact>
          <Fact label="Expected cards (sum of expansion totals)">{estimate.totalExpectedCards}</Fact>
          <Fact label="Synced cards">
            {estimate.syncedCards} · Missing: {estimate.missingCards}
          </Fact>
          <Fact label="Card sync requests (page_size 250)">{estimate.estimatedCardSyncRequests}</Fact>
          <Fact label="Current price requests">{estimate.estimatedCurrentPriceRequests}</Fact>
          <Fact label="Price history requests">{estimate.priceHistoryRequests}</Fact>
          <Fact label="Vision requests">{estimate.visionRequests}</Fact>
          <strong className="text-ink">Estimated credits: {estimate.estimatedCredits}</strong>
        </FactBox>
      )}
    </ConsoleCard>
  )
}

/**
 * Both buttons use the same mutation and differ in the dryRun flag. While either request runs, the
 * main button shows as busy and the dry-run button is disabled, so the two can't overlap. As a
 * result, a dry run also shows its progress on the main button.
 */
function CatalogueSync() {
  const { isPending, mutate } = useConsoleAction(syncCatalogue)
  return (
    <ConsoleCard title="Expansion catalog">
      <div className="flex flex-wrap gap-2">
        <Button size="sm" variant="ghost" busy={isPending} onClick={() => mutate({ dryRun: false })}>
          <PlayIcon aria-hidden />
          Sync Riftbound Expansions
        </Button>
        <Button size="sm" disabled={isPending} onClick={() => mutate({ dryRun: true })}>
          Dry-run
        </Button>
      </div>
    </ConsoleCard>
  )
}

/**
 * Independent of the page's expansion id, as it works on a card id. The trimmed text decides
 * whether the button is enabled and is also what gets sent, so a field with nothing but spaces
 * can't start a request. The text stays in the field afterwards, which allows the same card to be
 * synced again.
 */
function SingleCardSync() {
  const [text, setText] = useState('')
  // This mutation takes the id as a plain string. The function of the same name in the Pokémon
  // queries expects an object with scrydexId and dryRun, so calls can't be copied from one console
  // to the other.
  const { isPending, mutate } = useConsoleAction(syncCard)
  return (
    <ConsoleCard title="Re-sync single card">
      <div className="grid gap-2 sm:flex">
        <Input
          aria-label="Scrydex card ID"
          placeholder="Scrydex card ID"
          value={text}
          onChange={({ target }) => setText(target.value)}
        />
        <Button disabled={!text.trim()} busy={isPending} onClick={() => mutate(text.trim())}>
          Re-sync card
        </Button>
      </div>
    </ConsoleCard>
  )
}
