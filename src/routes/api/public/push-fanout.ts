/*
 * Passes POST requests to `handlePushFanout`, and answers other methods with an empty 405 whose
 * `allow` header names POST.
 */
import { createFileRoute } from '@tanstack/react-router'
import { handlePushFanout } from '@/lib/notifications/push/fanout.server'

export const Route = createFileRoute('/api/public/push-fanout')({
  server: {
    handlers: {
      ANY: () => new Response(null, { status: 405, headers: { allow: 'POST' } }),
      POST: ({ request }) => handlePushFanout(request),
    },
  },
})
