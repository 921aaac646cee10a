import { createServerFn } from '@tanstack/react-start'
import { fetchJpyRateSettings } from '@/lib/catalogue/exchange-rates/exchange-rates.server'
import { describeJpyRate } from '@/lib/catalogue/exchange-rates/jpy-to-php'

/** Gundam pages show their yen prices at the fixed rate while the settings cannot be read. */
export const getGundamYuyuteiExchangeRate = createServerFn({ method: 'GET' }).handler(async () => {
  const settings = await fetchJpyRateSettings().catch((error: unknown) => {
    console.error('[gundam-yuyutei] the yen rate cannot be read:', error)
    return null
  })
  const { jpyToPhp, activeSource, forexSource, forexLastSyncedAt, forexLastStatus, updatedAt } =
    describeJpyRate(settings)
  return { jpyToPhp, activeSource, forexSource, forexLastSyncedAt, forexLastStatus, updatedAt }
})
