import { createServerFn } from '@tanstack/react-start'
import { z } from 'zod'
import { requireAdmin } from '@/lib/accounts/auth/require-admin'
import { parseInput } from '@/lib/base/parse-input'
import { pingScrydex } from '@/lib/providers/scrydex/client.server'
import {
  batchEstimateInput,
  batchRunInput,
  cardInput,
  catalogueInput,
  coverageFilters,
  pokemonPageInput,
  providerId,
  rawTestInput,
} from '@/lib/providers/scrydex/input-schemas'
import { listJobs } from '@/lib/providers/scrydex/jobs.server'
import {
  readPokemonExpansions,
  readPokemonStatus,
  readRecentCards,
  readUnmatchedCards,
  readWebhookEvents,
} from '@/lib/providers/scrydex/pokemon/admin-lists.server'
import { estimateBatch } from '@/lib/providers/scrydex/pokemon/batch-estimate.server'
import { clearStaleLock, readBatchStatus } from '@/lib/providers/scrydex/pokemon/batch-lock.server'
import { runBatch } from '@/lib/providers/scrydex/pokemon/batch-run.server'
import { importPokemonCardPage } from '@/lib/providers/scrydex/pokemon/card-page.server'
import { filterCoverage } from '@/lib/providers/scrydex/pokemon/coverage.server'
import { clearPriceFlag } from '@/lib/providers/scrydex/pokemon/price-flag.server'
import { importPokemonPricePage } from '@/lib/providers/scrydex/pokemon/price-page.server'
import { rawScrydexTest } from '@/lib/providers/scrydex/pokemon/raw-test.server'
import {
  importPokemonCard,
  importPokemonExpansions,
  importPriceHistory,
} from '@/lib/providers/scrydex/pokemon/single-imports.server'
import { POKEMON } from '@/lib/scrydex.server'

export const getScrydexStatus = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .handler(() => readPokemonStatus())

export const testScrydexConnection = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .handler(() => pingScrydex(POKEMON))

export const rawScrydexApiTest = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(rawTestInput))
  .handler(({ data }) => rawScrydexTest(data))

export const syncScrydexExpansions = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(catalogueInput))
  .handler(({ data }) => importPokemonExpansions(data))

export const syncScrydexCardWithPrices = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(cardInput))
  .handler(({ data }) => importPokemonCard(data))

export const syncScrydexPriceHistory = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(cardInput))
  .handler(({ data }) => importPriceHistory(data))

export const syncScrydexExpansionCards = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(pokemonPageInput))
  .handler(({ data }) => importPokemonCardPage(data))

export const syncScrydexExpansionPrices = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(pokemonPageInput))
  .handler(({ data }) => importPokemonPricePage(data))

export const getScrydexCoverage = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .validator(parseInput(coverageFilters))
  .handler(({ data }) => filterCoverage(data))

export const estimateBatchSync = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(batchEstimateInput))
  .handler(({ data }) => estimateBatch(data))

export const runBatchSync = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(batchRunInput))
  .handler(({ data }) => runBatch(data))

export const getBatchSyncStatus = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .handler(() => readBatchStatus())

export const clearStaleBatchLock = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .handler(() => clearStaleLock())

export const clearPriceUnavailable = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(z.object({ expansionId: z.string().min(1).max(80) })))
  .handler(({ data }) => clearPriceFlag(data.expansionId))

export const listScrydexSyncJobs = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .handler(() => listJobs(POKEMON, 50, 'created_at'))

export const listScrydexUnmatched = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .handler(() => readUnmatchedCards())

export const listScrydexCards = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .validator(
    parseInput(
      z
        .object({ expansionId: providerId.optional(), limit: z.int().min(1).max(200).default(50) })
        .prefault({}),
    ),
  )
  .handler(({ data }) => readRecentCards(data))

export const listScrydexWebhookEvents = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .handler(() => readWebhookEvents())

export const listScrydexExpansions = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .handler(() => readPokemonExpansions())
