import type { PGlite } from '@electric-sql/pglite'
import { asText, type Caller, type Database, type Query } from './database.ts'
import { requireShallow } from './nesting.ts'
import { PreparedStatements } from './prepared-statements.ts'
import { shareQueries } from './share-queries.ts'

/** The one connection to the embedded Postgres. Statements of different requests never interleave. */
export class EmbeddedDatabase implements Database {
  readonly #pg: PGlite
  readonly #statements: PreparedStatements
  readonly #inTurn = shareQueries()

  constructor(pg: PGlite) {
    this.#pg = pg
    this.#statements = new PreparedStatements(pg)
  }

  as<T>(caller: Caller, run: (query: Query) => Promise<T>): Promise<T> {
    return this.#inTurn(caller, () =>
      this.#pg.transaction(async () => {
        await this.#queryAs('postgres')(
          `select set_config('request.jwt.claims', $1, true), set_config('search_path', 'public, extensions', true),
           set_config('role', $2, true)`,
          [caller.claims, caller.role],
        )
        return run(this.#queryAs(caller.role))
      }),
    )
  }

  asOwner<T>(run: (query: Query) => Promise<T>): Promise<T> {
    return this.#pg.transaction(() => run(this.#queryAs('postgres')))
  }

  readonly query: Query = (sql, params) => this.asOwner((query) => query(sql, params))

  #queryAs(role: string): Query {
    return async <Row>(sql: string, params: unknown[] = []) => {
      const values = params.map(asText).map((text) => text && requireShallow(text))
      const result = await this.#statements.run<Row>(role, sql, values)
      return { rows: result.rows, affected: result.affectedRows ?? 0 }
    }
  }

  async exec(script: string) {
    await this.#pg.exec(script)
  }

  listen(channel: string, hear: (payload: string) => void) {
    return this.#pg.listen(channel, hear)
  }

  close(): Promise<void> {
    return this.#pg.close()
  }
}
