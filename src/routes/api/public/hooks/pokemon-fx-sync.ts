import { createFileRoute } from '@tanstack/react-router'
import { runUsdPhpForexAutoSync } from '@/lib/catalogue/exchange-rates/refresh-rates.server'
import { schedulerHook } from '@/lib/providers/scheduler/scheduler-hook.server'

export const Route = createFileRoute('/api/public/hooks/pokemon-fx-sync')({
  server: { handlers: schedulerHook('pokemon-fx-sync', 'rate', runUsdPhpForexAutoSync) },
})
