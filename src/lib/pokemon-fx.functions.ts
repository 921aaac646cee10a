import { createServerFn } from '@tanstack/react-start'
import { readUsdPhpRate } from '@/lib/catalogue/exchange-rates/exchange-rates.server'

export const getUsdPhpRate = createServerFn({ method: 'GET' }).handler(() => readUsdPhpRate())
