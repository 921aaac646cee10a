/*
 * Hands POST requests to `handleMailWebhook`, and answers other methods with an empty 405 whose
 * `allow` header names POST.
 */
import { createFileRoute } from '@tanstack/react-router'
import { handleMailWebhook } from '@/lib/notifications/account-mail/webhook.server'

export const Route = createFileRoute('/brenvik/email/auth/webhook')({
  server: {
    handlers: {
      ANY: () => new Response(null, { status: 405, headers: { allow: 'POST' } }),
      POST: ({ request }) => handleMailWebhook(request),
    },
  },
})
