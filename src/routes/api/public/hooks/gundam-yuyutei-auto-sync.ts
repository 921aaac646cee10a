import { createFileRoute } from '@tanstack/react-router'
import { runGundamAutoSyncTick } from '@/lib/providers/scheduler/registry-tick.server'
import { schedulerHook } from '@/lib/providers/scheduler/scheduler-hook.server'

export const Route = createFileRoute('/api/public/hooks/gundam-yuyutei-auto-sync')({
  server: { handlers: schedulerHook('gundam-yuyutei-auto-sync', 'tick', runGundamAutoSyncTick) },
})
