/*
 * Publishes the price tracker's status, lists and syncs as server functions that the browser can
 * call. Each one passes through the `requireAdmin` middleware before its handler runs. Where a
 * function takes input, `parseInput` checks it against a schema first, and the handler receives
 * only the parsed `data`. The handlers contain no logic of their own: each delegates to one server
 * function and returns its result, so behaviour is changed there and the accepted input in the
 * schemas.
 */
import { createServerFn } from '@tanstack/react-start'
import { requireAdmin } from '@/lib/accounts/auth/require-admin'
import { parseInput } from '@/lib/base/parse-input'
import { pingPpt } from '@/lib/ppt.server'
import { listCards, listJobs, listSets, readStatus } from '@/lib/providers/price-tracker/cache-reads.server'
import {
  syncCardDetails,
  syncPopReports,
  syncPriceHistory,
} from '@/lib/providers/price-tracker/card-syncs.server'
import {
  cardInput,
  cardListInput,
  catalogueInput,
  historyInput,
  probeInput,
  setCardsInput,
} from '@/lib/providers/price-tracker/ppt-schemas'
import { probeProvider } from '@/lib/providers/price-tracker/probe.server'
import { syncCardsOfSet } from '@/lib/providers/price-tracker/set-cards-sync.server'
import { syncSets } from '@/lib/providers/price-tracker/sets-sync.server'

export const getPptStatus = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .handler(() => readStatus())

/**
 * A failed connection still resolves: `pingPpt` returns the error as a message, so the caller has
 * to look at `ok` instead of waiting for a rejection.
 */
export const testPokemonPriceTrackerConnection = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .handler(() => pingPpt())

/**
 * Nothing narrows the input between the schema and `probeProvider`, so a looser `probeInput`
 * directly widens what a caller can pass.
 */
export const rawPptApiTest = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(probeInput))
  .handler(({ data }) => probeProvider(data))

export const listPptSets = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .handler(() => listSets())

export const listPptSyncJobs = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .handler(() => listJobs())

/**
 * As a GET function it carries its input in the URL.
 */
export const listPptCards = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .validator(parseInput(cardListInput))
  .handler(({ data }) => listCards(data))

export const syncPokemonPriceTrackerSets = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(catalogueInput))
  .handler(({ data }) => syncSets(data))

export const syncPokemonPriceTrackerCardsBySet = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(setCardsInput))
  .handler(({ data }) => syncCardsOfSet(data))

/**
 * Shares `cardInput` with the sync of population reports below, so a change to that schema affects
 * both.
 */
export const syncPokemonPriceTrackerCardDetails = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(cardInput))
  .handler(({ data }) => syncCardDetails(data))

export const syncPokemonPriceTrackerPriceHistory = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(historyInput))
  .handler(({ data }) => syncPriceHistory(data))

export const syncPokemonPriceTrackerPopReports = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(cardInput))
  .handler(({ data }) => syncPopReports(data))
