/*
 * Runs the auto-sync tick over HTTP: `schedulerHook` builds the route's method handlers around
 * `runAutoSyncTick`, so no request handling is written here.
 */
import { createFileRoute } from '@tanstack/react-router'
import { runAutoSyncTick } from '@/lib/providers/scheduler/registry-tick.server'
import { schedulerHook } from '@/lib/providers/scheduler/scheduler-hook.server'

export const Route = createFileRoute('/api/public/hooks/yuyutei-auto-sync')({
  server: { handlers: schedulerHook('yuyutei-auto-sync', 'tick', runAutoSyncTick) },
})
