import { writeFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Settings } from '../settings.ts'
import { cardApiStandIn } from './card-api.ts'
import { readTablesOf } from './demo-tables.ts'
import { exchangeRatesStandIn } from './exchange-rates.ts'
import { pokemonRepositoryStandIn, tcgdexStandIn } from './pokemon-catalogues.ts'
import { priceTrackerStandIn } from './price-tracker.ts'
import { publisherStandIn } from './publisher.ts'
import { scrydexStandIn } from './scrydex/scrydex.ts'
import { type StandIn, startStandIn } from './stand-in.ts'
import { yuyuteiStandIn } from './yuyutei/yuyutei.ts'

/** Every provider that `DEMO_PROVIDERS=1` replaces. */
const STAND_INS: Record<string, StandIn> = {
  Scrydex: scrydexStandIn,
  'Yuyu-tei': yuyuteiStandIn,
  'exchange rates': exchangeRatesStandIn,
  'One Piece card API': cardApiStandIn,
  'One Piece publisher': publisherStandIn,
  'Pokémon card data': pokemonRepositoryStandIn,
  PokemonPriceTracker: priceTrackerStandIn,
  TCGdex: tcgdexStandIn,
}

/** Starts them and points this process at them, whatever it was told before. Journeys find them in `providers.env`. */
export async function startDemoProviders(backend: Pick<Settings, 'dataDir' | 'url' | 'serviceRoleKey'>) {
  const readTable = readTablesOf(backend)
  const running = await Promise.all(
    Object.values(STAND_INS).map((standIn) => startStandIn(standIn, readTable)),
  )
  const settings = running.flatMap((standIn) => Object.entries(standIn.settings))
  Object.assign(process.env, Object.fromEntries(settings))
  writeFileSync(
    join(backend.dataDir, 'providers.env'),
    settings.map(([name, value]) => `${name}=${value}\n`).join(''),
  )
  console.log(`Demo providers: ${Object.keys(STAND_INS).join(', ')}. Their cards and prices are made up.`)
}
