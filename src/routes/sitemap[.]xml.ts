/*
 * Answers `/sitemap.xml` with XML from a server handler instead of a page.
 */
import { createFileRoute } from '@tanstack/react-router'
import { createSitemap } from '@/lib/app/search-engines/sitemap'

export const Route = createFileRoute('/sitemap.xml')({
  server: {
    handlers: {
      // The sitemap is awaited before the response is built, and caches may keep it for an hour.
      GET: async () =>
        new Response(await createSitemap(), {
          headers: {
            'content-type': 'application/xml; charset=utf-8',
            'cache-control': 'public, max-age=3600',
          },
        }),
    },
  },
})
