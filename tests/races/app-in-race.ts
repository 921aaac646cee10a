import { randomUUID } from 'node:crypto'
import { setTimeout as sleep } from 'node:timers/promises'
import { afterAll } from 'vitest'
import { signToken } from '../../local-backend/auth/jwt.ts'
import type { Backend } from '../../local-backend/backend.ts'
import { ServerDatabase } from '../../local-backend/database/server-database.ts'
import { HttpError } from '../../local-backend/http/responses.ts'
import { restService } from '../../local-backend/rest/rest-service.ts'
import { listen } from '../../local-backend/testing/listen.ts'
import type { openRaceDatabase } from './race-database.ts'

/**
 * Runs the app's own server code against a race database, each request on its own connection. Use it for rules
 * that need several requests, and therefore can't be in a database function.
 */
export async function runAppInRace({ address, pool }: Awaited<ReturnType<typeof openRaceDatabase>>) {
  const jwtSecret = randomUUID()
  const database = await ServerDatabase.connect(address)
  const backend = { settings: { jwtSecret }, database } as unknown as Backend
  let beforeNextUpdate: (() => Promise<unknown>) | undefined

  const server = await listen(async (request) => {
    if (request.method === 'PATCH' && beforeNextUpdate) {
      const overtake = beforeNextUpdate
      beforeNextUpdate = undefined
      await overtake()
    }
    const path = new URL(request.url).pathname.slice('/rest/v1'.length)
    return restService(request, path, backend).catch((error) => {
      if (error instanceof HttpError) return Response.json(error.body, { status: error.status })
      throw error
    })
  })
  afterAll(() => {
    server.close()
    return database.close()
  })
  process.env.SUPABASE_URL = server.url
  process.env.SUPABASE_SERVICE_ROLE_KEY = signToken({ role: 'service_role', exp: 4_000_000_000 }, jwtSecret)

  /** Runs jobs concurrently: all can read, but none writes to the table before all of them want to. */
  async function together<Result>(table: string, ...jobs: (() => Promise<Result>)[]) {
    const gate = await pool.connect()
    await gate.query(`begin; lock table ${table} in share mode`)
    const outcomes = Promise.allSettled(jobs.map((job) => job()))
    const waiting = `select from pg_locks where not granted and relation = '${table}'::regclass
      and database = (select oid from pg_database where datname = current_database())`
    while ((await pool.query(waiting)).rowCount! < jobs.length) await sleep(2)
    await gate.query('commit')
    gate.release()
    return (await outcomes).map((one) => (one.status === 'fulfilled' ? one.value : (one.reason as Error)))
  }

  /** Runs all of `fast` between the reads of `slow` and its first update. */
  function overtaken<Result>(slow: () => Promise<Result>, fast: () => Promise<unknown>) {
    beforeNextUpdate = fast
    return slow()
  }

  return { together, overtaken }
}
