import { randomUUID } from 'node:crypto'
import { setTimeout as sleep } from 'node:timers/promises'
import pg from 'pg'
import { afterAll } from 'vitest'
import { createTestDatabase } from '../../local-backend/testing/test-server.ts'

type Row = Record<string, unknown>
/**
 * A request: its caller (a member's id, 'service_role' for a job, or null for a visitor), its statement and
 * the values.
 */
export type Call = [caller: string | null, sql: string, values?: unknown[]]
/** The result of a call. If it was refused, it has the error message and no rows. */
export interface Outcome {
  rows: Row[]
  error?: string
}

/** Opens a database with the whole schema and no data for the calling test file. */
export async function openRaceDatabase() {
  const address = await createTestDatabase()
  const pool = new pg.Pool({
    connectionString: address,
    max: 40,
    options: '-c search_path=public,extensions',
  })
  afterAll(() => pool.end())

  /** Runs a statement with all rights. */
  const asOwner = async <Found = Row>(sql: string, values?: unknown[]) =>
    (await pool.query(sql, values)).rows as Found[]

  /** Inserts a row without the checks for clients, and returns its id. */
  async function insert(table: string, row: Row): Promise<string> {
    const names = Object.keys(row).join(', ')
    const [made] = await asOwner<{ id: string }>(
      `insert into ${table} (${names}) select ${names} from jsonb_populate_record(null::${table}, $1)
       returning to_jsonb(${table}) ->> 'id' as id`,
      [row],
    )
    return made!.id
  }

  async function addMember({ staffRole, verified = false }: { staffRole?: string; verified?: boolean } = {}) {
    const id = randomUUID()
    await asOwner('insert into auth.users (id, email, email_confirmed_at) values ($1, $2, now())', [
      id,
      `${id}@holvane.test`,
    ])
    await asOwner('update profiles set verified = $2 where id = $1', [id, verified])
    if (staffRole) await insert('user_roles', { user_id: id, role: staffRole })
    return id
  }

  /** Inserts a listing, by default an approved single. */
  const makeListing = (seller: string, columns: Row = {}) =>
    insert('listings', {
      seller_id: seller,
      title: 'Umbreon VMAX',
      category: 'singles',
      game: 'pokemon',
      condition: 'near_mint',
      price: 1000,
      status: 'approved',
      approved_at: '2026-01-01',
      ...columns,
    })

  /**
   * Runs concurrent calls in the worst possible order. Each call starts as soon as the previous one has done
   * its work or waits for a lock, and none commits before all have started. Then they commit in the same
   * order, each as soon as the previous one is done or waits for a lock.
   */
  async function atOnce(...calls: Call[]): Promise<Outcome[]> {
    const started = []
    for (const call of calls) started.push(await start(pool, call))
    const finished = []
    for (const finish of started) finished.push(await finish())
    return Promise.all(finished.map(({ outcome }) => outcome))
  }

  /** Runs a single call. */
  const as = async (...call: Call) => (await atOnce(call))[0]!

  return { address, pool, asOwner, insert, addMember, makeListing, atOnce, as }
}

/**
 * Runs a call until it is done or blocked, and returns a function that starts its commit and waits until that
 * is done or blocked, too.
 */
async function start(pool: pg.Pool, [caller, sql, values]: Call) {
  const role = caller === 'service_role' ? caller : caller ? 'authenticated' : 'anon'
  const claims = { role, sub: role === 'authenticated' ? caller : undefined, iss: 'http://localhost/auth/v1' }
  const client = await pool.connect()
  await client.query('begin')
  const {
    rows: [session],
  } = await client.query(
    `select pg_backend_pid() as pid, set_config('request.jwt.claims', $1, true), set_config('role', $2, true)`,
    [claims, role],
  )

  const refusal = (error: Error): Outcome => ({ rows: [], error: error.message })
  const isBlocked = async () =>
    (await pool.query(`select from unnest(pg_blocking_pids($1))`, [session.pid])).rowCount !== 0
  async function untilDoneOrBlocked(step: Promise<Outcome>) {
    let isDone = false
    step.finally(() => {
      isDone = true
    })
    while (!isDone && !(await isBlocked())) await sleep(2)
  }

  const work = client.query(sql, values).then(({ rows }): Outcome => ({ rows }), refusal)
  await untilDoneOrBlocked(work)
  return async () => {
    const outcome = work.then((done) =>
      // After an error, "commit" rolls back.
      client
        .query('commit')
        .then(() => done, refusal)
        .finally(() => client.release()),
    )
    await untilDoneOrBlocked(outcome)
    return { outcome }
  }
}

/** Returns each call's error message, or 'ok'. */
export const errorsOrOk = (outcomes: Outcome[]) => outcomes.map(({ error }) => error ?? 'ok')
