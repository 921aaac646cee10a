import { fetchJpyRateSettings, readUsdPhpRate } from '@/lib/catalogue/exchange-rates/exchange-rates.server'
import { resolveActiveJpyToPhp } from '@/lib/catalogue/exchange-rates/jpy-to-php'
import type { PokemonFx } from './pokemon-card'

/**
 * Returns the dollar and yen rates, since Japanese cards are priced in yen. Never throws: pages are useful
 * even without rates.
 */
export async function readFx(): Promise<PokemonFx> {
  const [{ rate, source, synced_at }, yen] = await Promise.all([
    readUsdPhpRate(),
    fetchJpyRateSettings().catch((error: unknown) => {
      console.error('[pokemon] the yen rate cannot be read:', error)
      return null
    }),
  ])
  const isManual = yen?.manual_override && yen.manual_jpy_to_php
  const jpyToPhpSource = isManual ? 'manual' : yen?.auto_jpy_to_php || yen?.jpy_to_php ? 'auto' : 'fallback'
  return { rate, source, synced_at, jpyToPhp: resolveActiveJpyToPhp(yen), jpyToPhpSource }
}
