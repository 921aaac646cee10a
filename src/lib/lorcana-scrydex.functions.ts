/*
 * Gives admins the server functions to watch, import and inspect the Lorcana card data. Every
 * function runs the `requireAdmin` middleware, and those with input also pass it through
 * `parseInput` before the handler sees it. The handlers hold no logic of their own: they call
 * shared Scrydex modules with `LORCANA` as the game, or modules written for Lorcana alone.
 */
import { createServerFn } from '@tanstack/react-start'
import { z } from 'zod'
import { requireAdmin } from '@/lib/accounts/auth/require-admin'
import { parseInput } from '@/lib/base/parse-input'
import { LORCANA } from '@/lib/lorcana-scrydex.server'
import { listExpansions, syncExpansions } from '@/lib/providers/scrydex/catalogue.server'
import { pingScrydex } from '@/lib/providers/scrydex/client.server'
import {
  catalogueInput,
  expansionInput,
  lorcanaRawInput,
  pageInput,
} from '@/lib/providers/scrydex/input-schemas'
import { listJobs } from '@/lib/providers/scrydex/jobs.server'
import {
  findStoredLorcanaCards,
  readLorcanaCoverage,
  sampleLorcanaEndpoint,
} from '@/lib/providers/scrydex/lorcana/lorcana-admin.server'
import { auditLorcanaVariants } from '@/lib/providers/scrydex/lorcana/lorcana-audit.server'
import { syncCardPage, syncPricePage } from '@/lib/providers/scrydex/page-import.server'
import { readStatus } from '@/lib/providers/scrydex/status.server'

export const getLorcanaStatus = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .handler(() => readStatus(LORCANA))

export const testLorcanaConnection = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .handler(() => pingScrydex(LORCANA))

export const listLorcanaExpansionsAdmin = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .handler(() => listExpansions(LORCANA))

export const listLorcanaSyncJobs = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .handler(() => listJobs(LORCANA, 50))

export const getLorcanaCoverage = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .handler(() => readLorcanaCoverage())

export const syncLorcanaExpansions = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(catalogueInput))
  .handler(({ data }) => syncExpansions(LORCANA, data))

/**
 * Builds its input schema with the same call as the price import below, so both accept the same
 * input. Change the two together if a caller uses one input for both.
 */
export const syncLorcanaExpansionCards = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(pageInput(100)))
  .handler(({ data }) => syncCardPage(LORCANA, data))

export const syncLorcanaExpansionPrices = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(pageInput(100)))
  .handler(({ data }) => syncPricePage(LORCANA, data))

/**
 * Passes on just the id, while the imports above hand over their whole input.
 */
export const getLorcanaExpansionVariantAudit = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(expansionInput))
  .handler(({ data }) => auditLorcanaVariants(data.expansionId))

/**
 * The handler passes the input on unchanged, so `lorcanaRawInput` alone decides here what may be
 * requested.
 */
export const rawLorcanaGet = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(lorcanaRawInput))
  .handler(({ data }) => sampleLorcanaEndpoint(data))

/**
 * Differs from the public `searchLorcanaCards` in its field name `q`, its default limit of 20
 * instead of 16, and its lookup.
 */
export const searchLorcanaCardsAdmin = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(
    parseInput(z.object({ q: z.string().min(1).max(120), limit: z.int().min(1).max(50).default(20) })),
  )
  .handler(({ data }) => findStoredLorcanaCards(data.q, data.limit))
