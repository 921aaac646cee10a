// Functions for the Scrydex bench, which loads this file through Vite to resolve the app's imports.
import { LORCANA } from '@/lib/lorcana-scrydex.server'
import { readLorcanaCoverage } from '@/lib/providers/scrydex/lorcana/lorcana-admin.server'
import { readOpEnCoverage } from '@/lib/providers/scrydex/op-en/op-en-coverage.server'
import { syncCardPage } from '@/lib/providers/scrydex/page-import.server'
import { readCoverage } from '@/lib/providers/scrydex/pokemon/coverage.server'
import { importPokemonPricePage } from '@/lib/providers/scrydex/pokemon/price-page.server'
import { readRiftboundCoverage } from '@/lib/providers/scrydex/riftbound/riftbound-coverage.server'

/**
 * The keys are more than labels: the bench passes them to `storeExpansions`, which builds table
 * names from them, such as `op_en_scrydex_prices`. A new key must therefore be the prefix of that
 * game's tables.
 */
export const COVERAGE_READS = {
  pokemon: () => readCoverage({}),
  lorcana: readLorcanaCoverage,
  op_en: readOpEnCoverage,
  riftbound: readRiftboundCoverage,
}

/**
 * The keys appear in the report. The bench calls an import repeatedly, with 10 and with 100 cards
 * per page.
 */
export const PAGE_IMPORTS = {
  'Lorcana cards': (pageSize: number) =>
    syncCardPage(LORCANA, { expansionId: 'SIL', pageSize, restart: true, dryRun: false }),
  'Pokémon prices': (pageSize: number) =>
    importPokemonPricePage({ expansionId: 'si1', page: 1, pageSize, dryRun: false }),
}
