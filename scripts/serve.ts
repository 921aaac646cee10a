import { existsSync } from 'node:fs'
import { dirname, join, resolve } from 'node:path'
import { pathToFileURL } from 'node:url'
import { serve } from 'srvx/node'
import { staticMiddleware } from 'srvx/static'
import { findBuilds } from './builds.ts'
import { compressResponse } from './compression.ts'
import { queueByVisitor } from './queue-by-visitor.ts'

const YEAR = 31_536_000

/** Imports a build's server entry, whose `fetch` responds to requests. */
export async function loadApp(build: string): Promise<{ fetch: (request: Request) => Promise<Response> }> {
  // By default, React renders with its development build, which takes several times as long.
  process.env.NODE_ENV ||= 'production'
  return (await import(pathToFileURL(resolve(build, 'server/server.js')).href)).default
}

/** File names under /assets contain a hash of their content, so browsers may cache them forever. */
const serveAssets = (build: string) =>
  staticMiddleware({ dir: join(build, 'client'), maxAge: YEAR, immutable: true, encodings: true })

/** Serves a build: its files, and for all other requests the responses of its `fetch`. */
export async function serveApp(build: string, host: string, port: number) {
  const app = await loadApp(build)
  const assets = serveAssets(build)
  const files = staticMiddleware({ dir: join(build, 'client') })
  /** Serves the scripts of other builds, for pages that were opened before an update. */
  const serveOtherAssets: typeof assets = (request, next) => {
    const { pathname } = new URL(request.url)
    const other = findBuilds(dirname(build)).find((one) => existsSync(join(one, 'client', pathname)))
    return other ? serveAssets(other)(request, next) : next()
  }
  const server = serve({
    hostname: host,
    port,
    silent: true,
    gracefulShutdown: false,
    middleware: [
      async (request, next) => {
        const { pathname } = new URL(request.url)
        // No file name contains "%", and the file server refuses invalid escapes without an error page.
        if (pathname.includes('%')) return next()
        if (pathname.startsWith('/assets/')) return assets(request, () => serveOtherAssets(request, next))
        const response = await files(request, next)
        // The file server doesn't know the type of this file.
        if (pathname === '/manifest.webmanifest')
          response.headers.set('content-type', 'application/manifest+json')
        return response
      },
    ],
    fetch: async (request) =>
      compressResponse(request, await queueByVisitor(request, () => app.fetch(request))),
  })
  await server.ready()
  return server
}
