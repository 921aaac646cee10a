import type { PGlite } from '@electric-sql/pglite'
import type { Claims } from '../auth/jwt.ts'
import { requireShallow } from './nesting.ts'
import { PreparedStatements } from './prepared-statements.ts'

export type Role = 'anon' | 'authenticated' | 'service_role'

/** Who a request runs as: the role of its token and the token's claims. */
export interface Caller {
  role: Role
  claims: Claims
}

/** Runs one statement inside the caller's transaction. */
export type Query = <Row = Record<string, unknown>>(
  sql: string,
  params?: unknown[],
) => Promise<{ rows: Row[]; affected: number }>

// Values arrive as JSON or as text from an address; Postgres itself turns them into the column's type,
// with its own error texts, instead of the driver guessing.
const asText = (value: unknown) =>
  value === null || value === undefined
    ? null
    : requireShallow(typeof value === 'string' ? value : JSON.stringify(value))

/** The one connection to the embedded Postgres. Statements of different requests never interleave. */
export class Database {
  readonly pg: PGlite
  readonly #statements: PreparedStatements

  constructor(pg: PGlite) {
    this.pg = pg
    this.#statements = new PreparedStatements(pg)
  }

  /** One transaction under the caller's role and claims, so that every row rule applies. */
  as<T>(caller: Caller, run: (query: Query) => Promise<T>): Promise<T> {
    return this.pg.transaction(async () => {
      await this.#queryAs('postgres')(
        `select set_config('request.jwt.claims', $1, true), set_config('search_path', 'public, extensions', true),
           set_config('role', $2, true)`,
        [caller.claims, caller.role],
      )
      return run(this.#queryAs(caller.role))
    })
  }

  /** One transaction with every right, for the platform's own work. */
  asOwner<T>(run: (query: Query) => Promise<T>): Promise<T> {
    return this.pg.transaction(() => run(this.#queryAs('postgres')))
  }

  #queryAs(role: string): Query {
    return async <Row>(sql: string, params: unknown[] = []) => {
      const result = await this.#statements.run<Row>(role, sql, params.map(asText))
      return { rows: result.rows, affected: result.affectedRows ?? 0 }
    }
  }

  close(): Promise<void> {
    return this.pg.close()
  }
}
