import { createFileRoute } from '@tanstack/react-router'
import { schedulerHook } from '@/lib/providers/scheduler/hook-frame.server'
import { runAutoSyncTick } from '@/lib/providers/scheduler/registry-tick.server'

export const Route = createFileRoute('/api/public/hooks/yuyutei-auto-sync')({
  server: { handlers: schedulerHook('yuyutei-auto-sync', 'tick', runAutoSyncTick) },
})
