/*
 * Starts a local mock for each listed provider and makes the app use it. Every mock reports the
 * environment variables that lead to it, such as `FOREX_BASE_URL`; these are merged into
 * `process.env` and also written to a file for other processes. The mocks share one table reader,
 * bound to the given backend.
 */
import { writeFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Settings } from '../settings.ts'
import { cardApiMock } from './card-api.ts'
import { readTablesOf } from './demo-tables.ts'
import { exchangeRatesMock } from './exchange-rates.ts'
import { type MockProvider, startMock } from './mock-provider.ts'
import { pokemonRepositoryMock, tcgdexMock } from './pokemon-catalogues.ts'
import { priceTrackerMock } from './price-tracker.ts'
import { publisherMock } from './publisher.ts'
import { scrydexMock } from './scrydex/scrydex.ts'
import { yuyuteiMock } from './yuyutei/yuyutei.ts'

/** Every provider that `DEMO_PROVIDERS=1` replaces. */
const MOCKS: Record<string, MockProvider> = {
  Scrydex: scrydexMock,
  'Yuyu-tei': yuyuteiMock,
  'exchange rates': exchangeRatesMock,
  'One Piece card API': cardApiMock,
  'One Piece publisher': publisherMock,
  'Pokémon card data': pokemonRepositoryMock,
  PokemonPriceTracker: priceTrackerMock,
  TCGdex: tcgdexMock,
}

/**
 * Starts all mocks and sets this process's environment variables to their URLs, even if they had other
 * values. Browser tests find the mocks through `providers.env`.
 */
export async function startDemoProviders(backend: Pick<Settings, 'dataDir' | 'url' | 'serviceRoleKey'>) {
  const readTable = readTablesOf(backend)
  // If one mock fails to start, this rejects before any environment variable has changed.
  const running = await Promise.all(Object.values(MOCKS).map((mock) => startMock(mock, readTable)))
  const settings = running.flatMap((mock) => Object.entries(mock.settings))
  // Affects only code that reads the variables after this point.
  Object.assign(process.env, Object.fromEntries(settings))
  // Holds one `NAME=url` line per setting, and replaces the file of an earlier start.
  writeFileSync(
    join(backend.dataDir, 'providers.env'),
    settings.map(([name, value]) => `${name}=${value}\n`).join(''),
  )
  console.log(`Demo providers: ${Object.keys(MOCKS).join(', ')}. Their cards and prices are made up.`)
}
