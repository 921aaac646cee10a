import { createFileRoute } from '@tanstack/react-router'
import { runRepricingPass } from '@/lib/listings/reprice.server'
import { schedulerHook } from '@/lib/providers/scheduler/scheduler-hook.server'

export const Route = createFileRoute('/api/public/hooks/market-linked-reprice')({
  server: { handlers: schedulerHook('market-linked-reprice', 'repricing', runRepricingPass) },
})
