/*
 * Wraps the calls for the shop's origin and the yen rate as React Query options and console
 * actions. Saving a rate and fetching a new one both refresh `RATE_KEYS`, so that neither game
 * goes on showing the old rate.
 */
import { queryOptions } from '@tanstack/react-query'
import { MINUTE } from '@/lib/base/time-units'
import { gundamRateQuery, yuyuteiRateQuery } from '@/lib/catalogue/exchange-rates/rate-queries'
import { consoleAction } from '@/lib/providers/use-console-action'
import { getYuyuteiOrigin, syncYuyuteiForexNow, updateYuyuteiExchangeRate } from '@/lib/yuyutei.functions'
import { formatYenRate } from './console-texts'

// Queries and actions that the consoles of both games share.

export const AUTO_SYNC_POLLING = { staleTime: 30_000, refetchInterval: MINUTE }

/**
 * With an infinite `staleTime`, a cached origin never counts as stale.
 */
export const shopOriginQuery = () =>
  queryOptions({ queryKey: ['yuyutei-origin'], queryFn: () => getYuyuteiOrigin(), staleTime: Infinity })

/**
 * Keeps the key of `yuyuteiRateQuery`, so it shares that cache entry and is refreshed through
 * `RATE_KEYS` as well.
 */
export const consoleRateQuery = () => queryOptions({ ...yuyuteiRateQuery(), staleTime: MINUTE })

const RATE_KEYS = [yuyuteiRateQuery().queryKey, gundamRateQuery().queryKey]

export const saveRate = consoleAction({
  run: (data: { jpyToPhp: number } | { manualOverride: boolean }) => updateYuyuteiExchangeRate({ data }),
  report: () => [['success', 'Saved']],
  refreshes: RATE_KEYS,
  failure: 'Failed to save',
})

export const syncRate = consoleAction({
  run: () => syncYuyuteiForexNow(),
  report: ({ rate }) => [['success', `Auto rate updated: ${formatYenRate(rate)}`]],
  refreshes: RATE_KEYS,
  failure: (error) => `Sync failed: ${error.message}`,
})
