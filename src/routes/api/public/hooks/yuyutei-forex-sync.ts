/*
 * Runs the exchange-rate refresh over HTTP, with `schedulerHook` building the handlers around
 * `runForexAutoSync` and taking 'rate' as its second argument.
 */
import { createFileRoute } from '@tanstack/react-router'
import { runForexAutoSync } from '@/lib/catalogue/exchange-rates/refresh-rates.server'
import { schedulerHook } from '@/lib/providers/scheduler/scheduler-hook.server'

export const Route = createFileRoute('/api/public/hooks/yuyutei-forex-sync')({
  server: { handlers: schedulerHook('yuyutei-forex-sync', 'rate', runForexAutoSync) },
})
