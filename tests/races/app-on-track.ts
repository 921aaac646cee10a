import { randomUUID } from 'node:crypto'
import { setTimeout as sleep } from 'node:timers/promises'
import type pg from 'pg'
import { afterAll } from 'vitest'
import { signToken } from '../../local-backend/auth/jwt.ts'
import type { Backend } from '../../local-backend/backend.ts'
import type { Caller, Query } from '../../local-backend/database/database.ts'
import { Refusal } from '../../local-backend/http/responses.ts'
import { restService } from '../../local-backend/rest/rest-service.ts'
import { listen } from '../../local-backend/testing/listen.ts'

/**
 * Lets the app's own server code run against a race track, each request on a connection of its own. For the rules
 * that take several requests, and so stand in no database function.
 */
export async function putAppOnTrack(pool: pg.Pool) {
  const jwtSecret = randomUUID()
  const backend = { settings: { jwtSecret }, database: actAsDatabase(pool) } as Backend
  let beforeNextUpdate: (() => Promise<unknown>) | undefined

  const server = await listen(async (request) => {
    if (request.method === 'PATCH' && beforeNextUpdate) {
      const overtake = beforeNextUpdate
      beforeNextUpdate = undefined
      await overtake()
    }
    const path = new URL(request.url).pathname.slice('/rest/v1'.length)
    return restService(request, path, backend).catch((error) => {
      if (error instanceof Refusal) return Response.json(error.body, { status: error.status })
      throw error
    })
  })
  afterAll(server.close)
  process.env.SUPABASE_URL = server.url
  process.env.SUPABASE_SERVICE_ROLE_KEY = signToken({ role: 'service_role', exp: 4_000_000_000 }, jwtSecret)

  /** Each job reads what it likes, but none writes to the table before all of them want to. */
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

  /** `fast` runs from its start to its end between the reads of `slow` and its first update. */
  function overtaken<Result>(slow: () => Promise<Result>, fast: () => Promise<unknown>) {
    beforeNextUpdate = fast
    return slow()
  }

  return { together, overtaken }
}

/** As much of the embedded database as the service of tables needs. */
function actAsDatabase(pool: pg.Pool) {
  const asText = (value: unknown) =>
    value === null || value === undefined || typeof value === 'string' ? value : JSON.stringify(value)

  async function asOwner<Result>(run: (query: Query) => Promise<Result>) {
    const client = await pool.connect()
    try {
      await client.query('begin')
      return await run(async (sql, values = []) => {
        const { rows, rowCount } = await client.query(sql, values.map(asText))
        return { rows, affected: rowCount ?? 0 }
      })
    } catch (error) {
      await client.query('rollback')
      throw error
    } finally {
      await client.query('commit').finally(() => client.release())
    }
  }

  const as = <Result>({ role, claims }: Caller, run: (query: Query) => Promise<Result>) =>
    asOwner(async (query) => {
      await query(`select set_config('request.jwt.claims', $1, true), set_config('role', $2, true)`, [
        claims,
        role,
      ])
      return run(query)
    })

  return { as, asOwner }
}
