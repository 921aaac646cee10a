import { createFileRoute } from '@tanstack/react-router'
import { runRepricingPass } from '@/lib/listings/reprice.server'
import { isSchedulerCall } from '@/lib/providers/scheduler/scheduler-secret.server'

export const Route = createFileRoute('/api/public/hooks/market-linked-reprice')({
  server: {
    handlers: {
      ANY: () => new Response(null, { status: 405, headers: { allow: 'POST' } }),
      POST: async ({ request }) => {
        if (!isSchedulerCall(request)) return Response.json({ error: 'Unauthorized' }, { status: 401 })
        try {
          return Response.json({ ok: true, ...(await runRepricingPass()) })
        } catch (error) {
          console.error('[market-linked-reprice] failed', error)
          const message = (error instanceof Error && error.message) || 'failed'
          return Response.json({ ok: false, error: message }, { status: 500 })
        }
      },
    },
  },
})
