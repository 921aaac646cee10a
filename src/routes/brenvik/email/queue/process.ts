/*
 * Hands POST requests to `handleMailProcessing`, and answers other methods with an empty 405 whose
 * `allow` header names POST.
 */
import { createFileRoute } from '@tanstack/react-router'
import { handleMailProcessing } from '@/lib/notifications/account-mail/processor.server'

export const Route = createFileRoute('/brenvik/email/queue/process')({
  server: {
    handlers: {
      ANY: () => new Response(null, { status: 405, headers: { allow: 'POST' } }),
      POST: ({ request }) => handleMailProcessing(request),
    },
  },
})
