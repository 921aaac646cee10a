import { queryOptions, useQuery } from '@tanstack/react-query'
import { MINUTE } from '@/lib/base/time-units'
import { getGundamPublicExchangeRate } from '@/lib/gundam-public.functions'
import { getUsdPhpRate } from '@/lib/pokemon-fx.functions'
import { getYuyuteiExchangeRate } from '@/lib/yuyutei.functions'
import { FOREX_FALLBACK_RATE } from './jpy-to-php'

const staleTime = 5 * MINUTE

export const yuyuteiRateQuery = () =>
  queryOptions({ queryKey: ['yuyutei-rate'], queryFn: () => getYuyuteiExchangeRate(), staleTime })

export const gundamRateQuery = () =>
  queryOptions({ queryKey: ['gundam-fx'], queryFn: () => getGundamPublicExchangeRate(), staleTime })

export const usdPhpRateQuery = () =>
  queryOptions({ queryKey: ['usd-php-rate'], queryFn: () => getUsdPhpRate(), staleTime })

const orFixedRate = (answer?: { jpyToPhp: number }) => answer?.jpyToPhp ?? FOREX_FALLBACK_RATE

/**
 * Returns pesos per yen. This is the fallback rate until the real one has loaded, or if that can't be read.
 */
export const useYenRate = () => orFixedRate(useQuery(yuyuteiRateQuery()).data)
export const useGundamYenRate = () => orFixedRate(useQuery(gundamRateQuery()).data)

/** Returns pesos per dollar. There is no fallback rate: without one, pages show dollars. */
export const useDollarRate = () => useQuery(usdPhpRateQuery()).data?.rate ?? null
