/*
 * Hands POST requests to `handleMailPreview`, and answers other methods with an empty 405 whose
 * `allow` header names POST.
 */
import { createFileRoute } from '@tanstack/react-router'
import { handleMailPreview } from '@/lib/notifications/account-mail/preview.server'

export const Route = createFileRoute('/brenvik/email/auth/preview')({
  server: {
    handlers: {
      ANY: () => new Response(null, { status: 405, headers: { allow: 'POST' } }),
      POST: ({ request }) => handleMailPreview(request),
    },
  },
})
