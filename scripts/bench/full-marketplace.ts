import { fork, spawnSync } from 'node:child_process'
import { once } from 'node:events'
import { join } from 'node:path'
import type { Database } from '../../local-backend/database/database.ts'
import { openDatabase } from '../../local-backend/database/open-database.ts'
import { readSettings } from '../../local-backend/settings.ts'
import { findBuilds } from '../builds.ts'
import { findFreePort } from '../ports.ts'
import { loadApp, serveApp } from '../serve.ts'
import { storeManyListings } from './many-listings.ts'
import { makeBenchFolder, measureMedian } from './measure.ts'
import { openBrowser } from './open-browser.ts'

export interface FullMarketplace {
  /** Returns a page as the server sends it to a visitor. */
  render: (path: string) => Promise<string>
  /** Returns how long the backend takes (ms) for the page's request to this table or view. */
  timeQuery: (path: string, table: string) => Promise<number>
  /** Returns how long the backend takes (ms) for each read that a visitor's browser sends on the page. */
  timeVisit: (path: string) => Promise<{ url: URL; time: number }[]>
  /** Serves the app to browsers for as long as `visit` runs. */
  whileServed: <Result>(visit: (site: string) => Promise<Result>) => Promise<Result>
}

let opened: Promise<FullMarketplace> | undefined

/** Returns the built app with its own backend and 100,000 listings. All calls in a process share them. */
export function openFullMarketplace(): Promise<FullMarketplace> {
  opened ??= openSite(storeManyListings)
  return opened
}

/** Returns the built app with its own backend and the rows that `fill` adds. */
export async function openSite(fill: (database: Database) => Promise<void>): Promise<FullMarketplace> {
  const port = await findFreePort()
  const site = `http://localhost:${port}`
  const folder = makeBenchFolder()
  const env = {
    ...process.env,
    DATA_DIR: join(folder, 'data'),
    BACKEND_PORT: String(await findFreePort()),
    SITE_URL: site,
  }
  const settings = readSettings(env)
  const { database } = await openDatabase(settings.dataDir, fill)
  await database.close()

  const backend = fork('local-backend/main.ts', { env, stdio: ['ignore', 'ignore', 'inherit', 'ipc'] })
  process.once('exit', () => backend.kill())
  await once(backend, 'message')

  const BUILD_DIR = join(folder, 'dist')
  const { url, publishableKey } = settings
  spawnSync(process.execPath, ['scripts/build.ts'], {
    env: { ...env, BUILD_DIR, SUPABASE_URL: url, SUPABASE_PUBLISHABLE_KEY: publishableKey },
    stdio: ['ignore', 'ignore', 'inherit'],
  })
  const build = findBuilds(BUILD_DIR)[0]!
  const app = await loadApp(build)
  const render = async (path: string) => {
    const response = await app.fetch(new Request(site + path))
    if (!response.ok) throw new Error(`${path} answered ${response.status}`)
    return response.text()
  }
  const whileServed: FullMarketplace['whileServed'] = async (visit) => {
    // The card lookup reads the catalogue with the service role.
    Object.assign(process.env, { SUPABASE_URL: url, SUPABASE_SERVICE_ROLE_KEY: settings.serviceRoleKey })
    const server = await serveApp(build, '127.0.0.1', port)
    return visit(site).finally(() => server.close(true))
  }
  return {
    render,
    whileServed,
    timeQuery: async (path, table) => timeRequest(await findRequest(() => render(path), table)),
    timeVisit: async (path) => {
      const requests = await whileServed(() => listReads(site + path, url))
      const timed: { url: URL; time: number }[] = []
      for (const request of requests) {
        timed.push({ url: new URL(request.url), time: await timeRequest(request) })
      }
      return timed
    },
  }
}

async function listReads(page: string, backend: string): Promise<Request[]> {
  const browser = await openBrowser()
  const tab = await browser.newPage()
  const requests: Request[] = []
  tab.on('request', (request) => {
    const method = request.method()
    if (!request.url().startsWith(`${backend}/rest/`) || !['GET', 'HEAD'].includes(method)) return
    requests.push(new Request(request.url(), { method, headers: request.headers() }))
  })
  await Promise.all([tab.waitForRequest(`${backend}/rest/**`), tab.goto(page)])
  // On a busy machine, "networkidle" comes before the page's scripts have sent any request.
  let seen: number
  do {
    seen = requests.length
    await tab.waitForTimeout(2000)
  } while (requests.length > seen)
  await browser.close()
  return requests
}

/** Returns the request that a render sends for this table, so that the same request can be measured. */
async function findRequest(render: () => Promise<unknown>, table: string): Promise<Request> {
  const { fetch } = globalThis
  let found: Request | undefined
  globalThis.fetch = (...args) => {
    const request = new Request(...args)
    if (new URL(request.url).pathname.endsWith(`/${table}`)) found = request.clone()
    return fetch(request)
  }
  await render().finally(() => {
    globalThis.fetch = fetch
  })
  if (!found) throw new Error(`The page asked nothing of ${table}.`)
  return found
}

const timeRequest = (request: Request) => measureMedian(async () => (await fetch(request.clone())).text())
