/*
 * Hands POST requests on the Scrydex hook URL to `receiveScrydexEvent`, while
 * `methodNotAllowedResponse` answers methods that have no handler of their own.
 */
import { createFileRoute } from '@tanstack/react-router'
import { methodNotAllowedResponse } from '@/lib/providers/scheduler/scheduler-hook.server'
import { receiveScrydexEvent } from '@/lib/providers/scrydex/webhook.server'

export const Route = createFileRoute('/api/public/hooks/scrydex')({
  server: {
    handlers: { ANY: methodNotAllowedResponse, POST: ({ request }) => receiveScrydexEvent(request) },
  },
})
