import { createFileRoute } from '@tanstack/react-router'
import { schedulerHook } from '@/lib/providers/scheduler/hook-frame.server'
import { runGundamAutoSyncTick } from '@/lib/providers/scheduler/registry-tick.server'

export const Route = createFileRoute('/api/public/hooks/gundam-yuyutei-auto-sync')({
  server: { handlers: schedulerHook('gundam-yuyutei-auto-sync', 'tick', runGundamAutoSyncTick) },
})
