import { createServerFn } from '@tanstack/react-start'
import { requireSupabaseAuth } from '@/lib/accounts/auth/require-supabase-auth'
import { parseInput } from '@/lib/base/parse-input'
import { AddHoldingInput, HoldingIdInput, UpdateHoldingInput } from '@/lib/collector/portfolio/holding-schema'
import {
  changeHolding,
  deleteHolding,
  readSummary,
  storeHolding,
} from '@/lib/collector/portfolio/holdings.server'
import { deleteWatch, readWatchList, storeWatch } from '@/lib/collector/portfolio/watch-list.server'
import { AddWatchInput, WatchIdInput } from '@/lib/collector/portfolio/watch-schema'

export const addHolding = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .validator(parseInput(AddHoldingInput))
  .handler(({ data, context }) => storeHolding(data, context))

export const updateHolding = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .validator(parseInput(UpdateHoldingInput))
  .handler(({ data, context }) => changeHolding(data, context))

export const removeHolding = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .validator(parseInput(HoldingIdInput))
  .handler(({ data, context }) => deleteHolding(data.id, context))

export const getPortfolioSummary = createServerFn({ method: 'GET' })
  .middleware([requireSupabaseAuth])
  .handler(({ context }) => readSummary(context, Date.now()))

export const addWatch = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .validator(parseInput(AddWatchInput))
  .handler(({ data, context }) => storeWatch(data, context))

export const removeWatch = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .validator(parseInput(WatchIdInput))
  .handler(({ data, context }) => deleteWatch(data.id, context))

export const listWatches = createServerFn({ method: 'GET' })
  .middleware([requireSupabaseAuth])
  .handler(({ context }) => readWatchList(context, Date.now()))
