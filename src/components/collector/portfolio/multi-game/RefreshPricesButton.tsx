/*
 * Gives the user a button that refreshes the prices of the multi-game holdings, then sums up the
 * returned counts in one sentence.
 */
import { RefreshCwIcon } from 'lucide-react'
import { Button } from '@/components/ui/button'
import { toast } from '@/lib/base/toast'
import { usePortfolioChange } from '@/lib/collector/portfolio/portfolio-queries'
import type { RefreshCounts } from '@/lib/collector/portfolio/refresh-prices.server'
import { refreshMultiHoldingPrices } from '@/lib/portfolio-multi.functions'

/**
 * Pairs of a count's key and its wording, in the order they appear in the message. These counts
 * are mentioned only when above 0.
 */
const NAMED_WHEN_ANY = [
  ['unpriced', 'unpriced'],
  ['ambiguousSkipped', 'variant unclear — skipped'],
  ['manualPreserved', 'manual kept'],
  ['gradedUpdated', 'slab updated'],
  ['gradedSkipped', 'slab skipped'],
] as const

/**
 * Updated and unchanged are named even at 0. With 3 updated, 10 unchanged, 2 manual kept and the
 * rest 0, the text ends in "3 updated · 10 unchanged · 2 manual kept".
 */
function describeRefresh(counts: RefreshCounts) {
  const others = NAMED_WHEN_ANY.filter(([key]) => counts[key] > 0).map(
    ([key, words]) => `${counts[key]} ${words}`,
  )
  const parts = [`${counts.updated} updated`, `${counts.unchanged} unchanged`, ...others]
  return `Prices refreshed — ${parts.join(' · ')}`
}

export function RefreshPricesButton() {
  const refresh = usePortfolioChange({
    list: 'portfolio-multi',
    write: () => refreshMultiHoldingPrices(),
    success: describeRefresh,
    failure: 'Refresh failed',
    // Explains the skipped variants in a separate message, because the summary only counts them.
    onDone: ({ ambiguousSkipped }) => {
      if (ambiguousSkipped > 0)
        toast.message('Some items were skipped because the exact variant could not be confirmed.')
    },
  })
  return (
    <Button
      variant="ghost"
      size="sm"
      busy={refresh.isPending}
      busyLabel="Refreshing…"
      onClick={() => refresh.mutate()}
    >
      <RefreshCwIcon aria-hidden />
      Refresh prices
    </Button>
  )
}
