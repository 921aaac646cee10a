/*
 * Puts together the admin console for one price provider: a status card on top and four tabs
 * below. The status query decides the Live or Dry Run badge, the warning about the key and the
 * figures in the card. The page also holds the one piece of state that two tabs share, the chosen
 * card id: the imported cards tab writes it and the sync controls tab reads and edits it.
 */
import { useQuery } from '@tanstack/react-query'
import { CheckIcon, XIcon } from 'lucide-react'
import { useState } from 'react'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { Notice } from '@/components/ui/notice'
import { pptStatusQuery, useRefresh } from '@/lib/providers/price-tracker/ppt-queries'
import { ConsoleCard } from '../ConsoleCard'
import { ConsoleFrame } from '../ConsoleFrame'
import { ConsoleTabs } from '../ConsoleTabs'
import { Code, formatTime } from '../cells'
import { Loaded } from '../Loaded'
import { ImportedCards } from './ImportedCards'
import { PptJobs } from './PptJobs'
import { SetCatalog } from './SetCatalog'
import { SyncControls } from './SyncControls'

export function AdminPptPage() {
  const status = useQuery(pptStatusQuery)
  const refresh = useRefresh()
  // Kept here and not in a tab, because ImportedCards sets it and SyncControls uses it. It also
  // outlives either tab if that tab is unmounted. Empty text means no card is chosen.
  const [cardId, setCardId] = useState('')
  // Has three values: undefined until the status has loaded, then true or false. The notice below
  // compares with false strictly, so it doesn't flash up during loading. A plain negation would
  // show it then. The badge waits for status.data for the same reason.
  const isLive = status.data?.configured
  // The ping text has three cases: a good ping of 85 ms reads "OK (85ms)", a failed one shows its
  // message, and a missing ping or message shows a dash. The mark uses ping?.ok, so a missing ping
  // gets no icon at all, not a cross.
  return (
    <ConsoleFrame
      title="PokemonPriceTracker"
      badge={
        <>
          {status.data && <Badge tone={isLive ? 'good' : 'warn'}>{isLive ? 'Live' : 'Dry Run'}</Badge>}
          <Button size="sm" variant="ghost" className="ms-auto" onClick={refresh}>
            Refresh
          </Button>
        </>
      }
    >
      {isLive === false && (
        <Notice tone="warn">
          <p className="font-semibold">PokemonPriceTracker API key not configured.</p>
          Add <Code>POKEMON_PRICE_TRACKER_API_KEY</Code> in project secrets to enable live syncs. Until then,
          sync actions run in dry-run mode and seed mock data into the cache.
        </Notice>
      )}
      <ConsoleCard title="API Status">
        <Loaded query={status}>
          {({ hasApiKey, configured, cachedSetCount, cachedCardCount, lastSuccessAt, ping, baseUrl }) => (
            <dl className="grid grid-cols-2 gap-2 md:grid-cols-4">
              <Stat label="API Key" value={hasApiKey ? 'Configured' : 'Missing'} mark={hasApiKey} />
              <Stat label="Mode" value={configured ? 'Live' : 'Dry Run'} mark={configured} />
              <Stat label="Cached sets" value={cachedSetCount} />
              <Stat label="Cached cards" value={cachedCardCount} />
              <Stat label="Last successful sync" value={formatTime(lastSuccessAt)} />
              <Stat
                label="Ping"
                value={ping?.ok ? `OK (${ping.latencyMs}ms)` : (ping?.message ?? '—')}
                mark={ping?.ok}
              />
              <Stat label="Base URL" value={baseUrl} />
            </dl>
          )}
        </Loaded>
      </ConsoleCard>
      <ConsoleTabs
        tabs={[
          { label: 'Sync Controls', content: <SyncControls cardId={cardId} onCardIdChange={setCardId} /> },
          { label: 'Set Catalog', content: <SetCatalog /> },
          { label: 'Imported Cards', content: <ImportedCards onUse={setCardId} /> },
          { label: 'Jobs', content: <PptJobs /> },
        ]}
      />
    </ConsoleFrame>
  )
}

/**
 * One labelled figure in the status grid. The mark is optional: true adds a tick, false a cross,
 * and leaving it out adds neither, as for the cached counts.
 */
function Stat({ label, value, mark }: { label: string; value: string | number; mark?: boolean }) {
  // The last figure in the list spans two columns, which gives the base URL more room. A figure
  // added after it would take over that width. Both icons are hidden from screen readers, so the
  // value text has to carry the meaning alone.
  return (
    <div className="rounded-sm bg-ground px-3 py-2 last:col-span-2">
      <dt className="text-2xs text-ink-faint uppercase tracking-wide">{label}</dt>
      <dd className="wrap-anywhere mt-1 flex items-center gap-1.5 text-sm">
        {mark === true && <CheckIcon aria-hidden className="size-4 shrink-0 text-good" />}
        {mark === false && <XIcon aria-hidden className="size-4 shrink-0 text-bad" />}
        {value}
      </dd>
    </div>
  )
}
