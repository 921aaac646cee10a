import { createFileRoute } from '@tanstack/react-router'
import { schedulerHook } from '@/lib/providers/scheduler/scheduler-hook.server'
import { runRiftboundAutoTick } from '@/lib/providers/sync-automation/riftbound-pass.server'

export const Route = createFileRoute('/api/public/hooks/riftbound-scrydex-auto-sync')({
  server: { handlers: schedulerHook('riftbound-scrydex-auto-sync', 'tick', runRiftboundAutoTick) },
})
