/*
 * Answers `/robots.txt` with plain text from a server handler instead of a page.
 */
import { createFileRoute } from '@tanstack/react-router'
import { renderRobots } from '@/lib/app/search-engines/robots'

export const Route = createFileRoute('/robots.txt')({
  server: {
    handlers: {
      // Caches may reuse the answer for 3600 seconds, which is one hour.
      GET: () =>
        new Response(renderRobots(), {
          headers: { 'content-type': 'text/plain; charset=utf-8', 'cache-control': 'public, max-age=3600' },
        }),
    },
  },
})
