import type { Claims } from '../auth/jwt.ts'

export type Role = 'anon' | 'authenticated' | 'service_role'

/** Who a request runs as: the role of its token and the token's claims. */
export interface Caller {
  role: Role
  claims: Claims
  /** Where the request came from. */
  address?: string
}

/** What the row rules and limits can ask of a request. Of its headers, that is only where it came from. */
export const requestSettings = ({ claims, address }: Caller) => ({
  'request.jwt.claims': JSON.stringify(claims),
  'request.headers': JSON.stringify({ 'x-forwarded-for': address }),
})

/** Runs one statement inside the caller's transaction. */
export type Query = <Row = Record<string, unknown>>(
  sql: string,
  params?: unknown[],
) => Promise<{ rows: Row[]; affected: number }>

/** The Postgres behind the backend. Nothing else knows whether it is the embedded one or a server. */
export interface Database {
  /** One transaction under the caller's role and claims, so that every row rule applies. */
  as<T>(caller: Caller, run: (query: Query) => Promise<T>): Promise<T>
  /** One transaction with every right, for the platform's own work. */
  asOwner<T>(run: (query: Query) => Promise<T>): Promise<T>
  /** One statement with every right. */
  query: Query
  /** Runs a script with every right, all of it or nothing. One that is a single statement may be a "vacuum". */
  exec(script: string): Promise<void>
  /**
   * Hears the notifications of a channel; returns how to stop. `catchUp` is called when the connection to a server was
   * lost and is back: some may have been missed.
   */
  listen(channel: string, hear: (payload: string) => void, catchUp: () => void): Promise<() => Promise<void>>
  /** Fails when Postgres is of no use. Waits behind nobody's requests: a busy database is not a broken one. */
  check(): Promise<void>
  close(): Promise<void>
}

/**
 * Values arrive as JSON or as text from an address; Postgres itself turns them into the column's type, with its own
 * error texts, instead of the driver guessing.
 */
export const asText = (value: unknown): string | null =>
  value === null || value === undefined ? null : typeof value === 'string' ? value : JSON.stringify(value)
