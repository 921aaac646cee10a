import { createFileRoute } from '@tanstack/react-router'
import { schedulerHook } from '@/lib/providers/scheduler/scheduler-hook.server'
import { runPokemonAutoTick } from '@/lib/providers/sync-automation/pokemon-lanes.server'

export const Route = createFileRoute('/api/public/hooks/pokemon-scrydex-auto-sync')({
  server: { handlers: schedulerHook('pokemon-scrydex-auto-sync', 'tick', runPokemonAutoTick) },
})
