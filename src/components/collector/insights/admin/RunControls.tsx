/*
 * Holds the buttons with which an admin estimates, generates and unpublishes snapshots. An
 * estimate only returns counts, which appear in a toast and in blocks below the buttons.
 * Generating and unpublishing change data on the server, so they mark the affected queries as
 * stale afterwards, and the other sections of the page catch up by refetching. Each action reports
 * its outcome in a toast.
 */
import { useMutation, useQueryClient } from '@tanstack/react-query'
import { PlayIcon, RefreshCwIcon, Trash2Icon } from 'lucide-react'
import { Button } from '@/components/ui/button'
import { toast } from '@/lib/base/toast'
import { markRunsStale, markSettingsStale } from '@/lib/collector/insights/admin-queries'
import type { UpsideSnapshotSummary } from '@/lib/collector/insights/snapshots.server'
import {
  type CategoryChoice,
  categoriesOf,
  UPSIDE_CATEGORIES,
  type UpsideCategory,
} from '@/lib/collector/insights/upside-settings'
import { CATEGORY_NAMES, NO_RATE_MESSAGE } from '@/lib/collector/insights/upside-texts'
import {
  clearGradingUpsideSnapshot,
  estimateEligibleCount,
  generateGradingUpsideSnapshot,
} from '@/lib/insights-grading-upside.functions'
import { AdminCard } from './AdminCard'

/**
 * Makes an error handler for a mutation. The error's own message wins, and the fallback is used
 * only if that message is empty.
 */
const sayFailure = (fallback: string) => (error: Error) => toast.error(error.message || fallback)

export function RunControls() {
  const queryClient = useQueryClient()
  // The result stays in `estimate.data` and feeds the blocks below. It is cleared when the next
  // estimate starts, so old counts don't stand beside a running one. A category missing from the
  // answer counts as 0 in the toast.
  const estimate = useMutation({
    mutationFn: () => estimateEligibleCount(),
    onSuccess: ({ premium, hidden }) =>
      toast.success(
        `Premium eligible: ${premium?.eligible ?? 0} · Hidden eligible: ${hidden?.eligible ?? 0}`,
      ),
    onError: sayFailure('Estimate failed'),
  })
  // Both "Unpublish" buttons share this mutation, so both are disabled while either category is
  // being unpublished.
  const unpublish = useMutation({
    mutationFn: (category: UpsideCategory) => clearGradingUpsideSnapshot({ data: { category } }),
    onSuccess() {
      toast.success('Snapshot unpublished')
      // The id of the published run is part of the settings, so they are what has to be refetched.
      markSettingsStale(queryClient)
    },
    onError: sayFailure('Clear failed'),
  })

  return (
    <AdminCard title="Run Controls">
      <div className="grid gap-2.5 sm:grid-cols-2">
        <Button busy={estimate.isPending} busyLabel="Estimate eligible" onClick={() => estimate.mutate()}>
          <RefreshCwIcon aria-hidden />
          Estimate eligible
        </Button>
        <GenerateButton category="both" label="Generate Premium + Hidden" />
        <GenerateButton category="premium" label="Generate Premium only" />
        <GenerateButton category="hidden" label="Generate Hidden only" />
        {UPSIDE_CATEGORIES.map((category) => (
          <Button key={category} disabled={unpublish.isPending} onClick={() => unpublish.mutate(category)}>
            <Trash2Icon aria-hidden />
            Unpublish {CATEGORY_NAMES[category]}
          </Button>
        ))}
        {Object.values(estimate.data ?? {}).map((summary) => (
          <EstimateBlock key={summary.category} summary={summary} />
        ))}
      </div>
    </AdminCard>
  )
}

/**
 * Each button has its own mutation, so only the one that was clicked turns busy.
 */
function GenerateButton({ category, label }: { category: CategoryChoice; label: string }) {
  const queryClient = useQueryClient()
  const generate = useMutation({
    async mutationFn() {
      const summaries = await generateGradingUpsideSnapshot({ data: { category } })
      // The call can succeed and still return a summary without an exchange rate. Throwing turns
      // that into a failure, so that the admin sees the message about the rate and not a success
      // toast. One such category is enough, even if the other one has a rate.
      if (Object.values(summaries).some(({ fx_rate }) => fx_rate === null)) throw new Error(NO_RATE_MESSAGE)
      return summaries
    },
    // The counts are given only for "both". A missing category reads as 0 there.
    onSuccess: ({ premium, hidden }) =>
      toast.success(
        category === 'both'
          ? `Snapshots generated — Premium ${premium?.results_count ?? 0} · Hidden ${hidden?.results_count ?? 0}`
          : `${CATEGORY_NAMES[category]} snapshot generated`,
      ),
    onError: sayFailure('Generation failed'),
    // Refetches after errors, too: failed runs are listed as well, and the first of two categories may have
    // been published.
    onSettled() {
      // Only the chosen categories are passed on: "premium" concerns one, "both" concerns two.
      markRunsStale(queryClient, categoriesOf(category))
      markSettingsStale(queryClient)
    },
  })
  return (
    <Button
      variant={category === 'both' ? 'main' : 'plain'}
      busy={generate.isPending}
      busyLabel={label}
      onClick={() => generate.mutate()}
    >
      <PlayIcon aria-hidden />
      {label}
    </Button>
  )
}

function EstimateBlock({ summary }: { summary: UpsideSnapshotSummary }) {
  // Turns the counts per reason into text: `{ a: 3, b: 1 }` becomes "a:3 · b:1". Without
  // exclusions the line is empty.
  const breakdown = Object.entries(summary.exclusion).map(([reason, count]) => `${reason}:${count}`)
  return (
    <div className="rounded-md bg-raised p-3 text-sm">
      <h3 className="font-semibold">{CATEGORY_NAMES[summary.category]}</h3>
      <p>{`scanned ${summary.scanned} · eligible ${summary.eligible} · excluded ${summary.excluded}`}</p>
      <p className="text-ink-soft">{breakdown.join(' · ')}</p>
    </div>
  )
}
