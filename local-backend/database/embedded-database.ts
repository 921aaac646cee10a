import { setImmediate as nextTurn } from 'node:timers/promises'
import type { PGlite } from '@electric-sql/pglite'
import { asText, type Caller, type Database, type Query, requestSettings } from './database.ts'
import { requireShallow } from './nesting.ts'
import { PreparedStatements } from './prepared-statements.ts'
import { makeQueryQueue } from './query-queue.ts'

/** How long statements may follow one another (ms) before the event loop gets a turn. */
const MAX_STRETCH = 50
/** Event-loop turns in each pause: the first accepts connections, the next ones read their requests. */
const TURNS = 3
const JUST_NOW = 1000

/** The one connection to the embedded Postgres. Statements of different requests never interleave. */
export class EmbeddedDatabase implements Database {
  readonly #pg: PGlite
  readonly #statements: PreparedStatements
  readonly #inTurn = makeQueryQueue()
  #answeredAt = 0
  #pausedAt = 0

  constructor(pg: PGlite) {
    this.#pg = pg
    this.#statements = new PreparedStatements(pg)
  }

  as<T>(caller: Caller, run: (query: Query) => Promise<T>): Promise<T> {
    return this.#inTurn(caller, () =>
      this.#pg.transaction(async () => {
        await this.#queryAs('postgres')(`select set_config(key, value, true) from json_each_text($1)`, [
          { ...requestSettings(caller), search_path: 'public, extensions', role: caller.role },
        ])
        await this.#yieldToEventLoop()
        return run(this.#queryAs(caller.role))
      }),
    )
  }

  /**
   * Gives the event loop a turn now and then: statements block the whole process, and would otherwise run
   * without a pause.
   */
  async #yieldToEventLoop() {
    if (performance.now() - this.#pausedAt < MAX_STRETCH) return
    for (let turn = 0; turn < TURNS; turn++) await nextTurn()
    this.#pausedAt = performance.now()
  }

  asOwner<T>(run: (query: Query) => Promise<T>): Promise<T> {
    return this.#pg.transaction(() => run(this.#queryAs('postgres')))
  }

  readonly query: Query = (sql, params) => this.asOwner((query) => query(sql, params))

  #queryAs(role: string): Query {
    return async <Row>(sql: string, params: unknown[] = []) => {
      const values = params.map(asText).map((text) => text && requireShallow(text))
      const result = await this.#statements.run<Row>(role, sql, values)
      this.#answeredAt = performance.now()
      return { rows: result.rows, affected: result.affectedRows ?? 0 }
    }
  }

  async exec(script: string) {
    await this.#pg.exec(script)
  }

  listen(channel: string, hear: (payload: string) => void) {
    return this.#pg.listen(channel, hear)
  }

  async check() {
    if (performance.now() - this.#answeredAt > JUST_NOW) await this.query('select 1')
  }

  close(): Promise<void> {
    return this.#pg.close()
  }
}
