import { createServerFn } from '@tanstack/react-start'
import { requireSupabaseAuth } from '@/lib/accounts/auth/require-supabase-auth'
import { parseInput } from '@/lib/base/parse-input'
import { readDiagnostics } from '@/lib/collector/portfolio/diagnostics.server'
import {
  AddMultiHoldingInput,
  GradedReferenceInput,
  HoldingIdInput,
  RawReferenceInput,
  UpdateMultiHoldingInput,
} from '@/lib/collector/portfolio/holding-schema'
import {
  changeMultiHolding,
  deleteMultiHolding,
  readMultiPortfolio,
  storeMultiHolding,
} from '@/lib/collector/portfolio/multi-holdings.server'
import { quoteRawCard, quoteSlab } from '@/lib/collector/portfolio/reference-prices.server'
import { refreshPrices } from '@/lib/collector/portfolio/refresh-prices.server'

export const addMultiHolding = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .validator(parseInput(AddMultiHoldingInput))
  .handler(({ data, context }) => storeMultiHolding(data, context))

export const updateMultiHolding = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .validator(parseInput(UpdateMultiHoldingInput))
  .handler(({ data, context }) => changeMultiHolding(data, context))

export const removeMultiHolding = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .validator(parseInput(HoldingIdInput))
  .handler(({ data, context }) => deleteMultiHolding(data.id, context))

export const listMultiHoldings = createServerFn({ method: 'GET' })
  .middleware([requireSupabaseAuth])
  .handler(({ context }) => readMultiPortfolio(context))

export const getPortfolioDiagnostics = createServerFn({ method: 'GET' })
  .middleware([requireSupabaseAuth])
  .handler(({ context }) => readDiagnostics(context))

export const resolveReferencePricePhp = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .validator(parseInput(RawReferenceInput))
  .handler(({ data }) => quoteRawCard(data))

export const resolveGradedReferencePricePhp = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .validator(parseInput(GradedReferenceInput))
  .handler(({ data }) => quoteSlab(data))

export const refreshMultiHoldingPrices = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .handler(({ context }) => refreshPrices(context))
