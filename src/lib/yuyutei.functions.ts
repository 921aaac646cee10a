import { createServerFn } from '@tanstack/react-start'
import { fetchJpyRateSettings } from '@/lib/catalogue/exchange-rates/exchange-rates.server'
import { describeJpyRate } from '@/lib/catalogue/exchange-rates/jpy-to-php'

export const getYuyuteiExchangeRate = createServerFn({ method: 'GET' }).handler(async () =>
  describeJpyRate(await fetchJpyRateSettings()),
)
