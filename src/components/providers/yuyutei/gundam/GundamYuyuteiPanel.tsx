/*
 * Puts together the Gundam admin panel and holds what its cards share. The set form's values live
 * here, because a row in the registry fills them and the form card edits them. The Sync All action
 * lives here too: the registry starts it, and the auto-refresh card shows it as running. The other
 * cards load their own data.
 */
import { useQuery } from '@tanstack/react-query'
import { useRef, useState } from 'react'
import { ConsoleCard } from '@/components/providers/ConsoleCard'
import { Loaded } from '@/components/providers/Loaded'
import { useConsoleAction } from '@/lib/providers/use-console-action'
import { setsQuery, syncAllSets } from '@/lib/providers/yuyutei/gundam-queries'
import type { RegistrySet } from '@/lib/providers/yuyutei/registry.server'
import { ExchangeRateCard } from '../ExchangeRateCard'
import { Metrics } from '../Metrics'
import { AliasCoverageCard } from './AliasCoverageCard'
import { AutoRefreshCard } from './AutoRefreshCard'
import { EMPTY_SET_FORM, SetFormCard } from './SetFormCard'
import { SetRegistryCard } from './SetRegistryCard'
import { SyncHealthCard } from './SyncHealthCard'

export function GundamYuyuteiPanel() {
  const [form, setForm] = useState(EMPTY_SET_FORM)
  // Handed to the form card, which attaches it to the set code field, so that edit can focus it
  // from here.
  const codeInput = useRef<HTMLInputElement>(null)
  // A second instance of this action in another card would have its own pending flag, so the cards
  // get this one's flag as a prop.
  const syncAll = useConsoleAction(syncAllSets)

  // Replaces the whole form, including anything typed but not saved. A set without a name gets an
  // empty string, as a controlled input can't take null.
  function edit(set: RegistrySet) {
    setForm({
      setCode: set.set_code,
      setName: set.set_name ?? '',
      url: set.yuyutei_url,
      isActive: set.is_active,
    })
    // Focuses the form, which may be far above the row.
    codeInput.current?.focus()
  }

  return (
    <div className="grid grid-cols-1 gap-4">
      <OverviewCard />
      <ExchangeRateCard
        title="JPY → PHP Exchange Rate (shared)"
        note="Shared with One Piece. Updating here updates One Piece pricing too."
      />
      <AutoRefreshCard syncAllPending={syncAll.isPending} />
      <AliasCoverageCard />
      <SetFormCard form={form} onChange={setForm} codeInput={codeInput} />
      <SetRegistryCard onEdit={edit} syncAllPending={syncAll.isPending} onSyncAll={syncAll.mutate} />
      <SyncHealthCard />
    </div>
  )
}

/**
 * Counts sets from the loaded list, so of 12 sets with 9 active it shows 12 and 9. The number of
 * price rows comes ready-made with the same answer, and the stack is fixed text.
 */
function OverviewCard() {
  return (
    <ConsoleCard
      title="Gundam Yuyutei Registry — Overview"
      note="Gundam data is stored in Gundam-specific tables and never overlaps with One Piece. JPY→PHP forex is shared with One Piece (same source)."
    >
      <Loaded query={useQuery(setsQuery())}>
        {({ sets, totalPricesStored }) => (
          <Metrics
            values={{
              'Sets registered': sets.length,
              'Active sets': sets.filter((set) => set.is_active).length,
              'Total price rows': totalPricesStored,
              Stack: 'Beta',
            }}
          />
        )}
      </Loaded>
    </ConsoleCard>
  )
}
