import { createServerFn } from '@tanstack/react-start'
import { z } from 'zod'
import { requireAdmin } from '@/lib/accounts/auth/require-admin'
import { parseInput } from '@/lib/base/parse-input'
import { listExpansions, syncExpansions } from '@/lib/providers/scrydex/catalogue.server'
import { pingScrydex } from '@/lib/providers/scrydex/client.server'
import { cardInput, catalogueInput, dryRun, expansionInput } from '@/lib/providers/scrydex/input-schemas'
import { listJobs } from '@/lib/providers/scrydex/jobs.server'
import {
  estimateFullSync,
  findUnpricedCards,
  readRiftboundCoverage,
} from '@/lib/providers/scrydex/riftbound/riftbound-coverage.server'
import {
  importRiftboundCard,
  importRiftboundCards,
  importRiftboundPrices,
} from '@/lib/providers/scrydex/riftbound/riftbound-import.server'
import { readStatus } from '@/lib/providers/scrydex/status.server'
import { RIFTBOUND } from '@/lib/riftbound-scrydex.server'

export const getRiftboundStatus = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .handler(() => readStatus(RIFTBOUND))

export const testRiftboundConnection = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .handler(() => pingScrydex(RIFTBOUND))

export const listRiftboundExpansions = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .handler(() => listExpansions(RIFTBOUND))

export const listRiftboundSyncJobs = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .handler(() => listJobs(RIFTBOUND, 25))

export const getRiftboundCoverage = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .handler(() => readRiftboundCoverage())

export const syncRiftboundExpansions = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(catalogueInput))
  .handler(({ data }) => syncExpansions(RIFTBOUND, data))

export const syncRiftboundExpansionCards = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(expansionInput.extend({ includePrices: z.boolean().default(true), dryRun })))
  .handler(({ data }) => importRiftboundCards(data))

export const syncRiftboundExpansionPrices = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(expansionInput.extend({ dryRun })))
  .handler(({ data }) => importRiftboundPrices(data))

export const syncRiftboundCard = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(cardInput))
  .handler(({ data }) => importRiftboundCard(data))

export const estimateRiftboundSync = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .handler(() => estimateFullSync())

export const listRiftboundMissingPriceCards = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(expansionInput))
  .handler(({ data }) => findUnpricedCards(data.expansionId))
