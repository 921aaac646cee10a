import type { Claims } from '../auth/jwt.ts'

export type Role = 'anon' | 'authenticated' | 'service_role'

/** Who a request runs as: the role of its token and the token's claims. */
export interface Caller {
  role: Role
  claims: Claims
  /** The client's IP address, or its network if that is an IPv6 address. */
  address?: string
}

/**
 * Returns the Postgres settings that tell RLS policies and rate limits who sent a request. The only header is
 * the client's IP address.
 */
export const requestSettings = ({ claims, address }: Caller) => ({
  'request.jwt.claims': JSON.stringify(claims),
  'request.headers': JSON.stringify({ 'x-forwarded-for': address }),
})

/** Runs one statement. */
export type Query = <Row = Record<string, unknown>>(
  sql: string,
  params?: unknown[],
) => Promise<{ rows: Row[]; affected: number }>

/** The Postgres behind the backend. It may be embedded or a server, which makes no difference to callers. */
export interface Database {
  /** Runs a transaction with the caller's role and claims, so that RLS applies. */
  as<T>(caller: Caller, run: (query: Query) => Promise<T>): Promise<T>
  /** Runs a transaction with all rights, for the backend's own work. */
  asOwner<T>(run: (query: Query) => Promise<T>): Promise<T>
  /** Runs one statement with all rights. */
  query: Query
  /** Runs a script with all rights, as one transaction. A `vacuum` has to be its only statement. */
  exec(script: string): Promise<void>
  /**
   * Calls `hear` for each notification on a channel; returns a function that stops this. `catchUp` is called
   * when a lost connection to a server is back, since notifications may have been missed.
   */
  listen(channel: string, hear: (payload: string) => void, catchUp: () => void): Promise<() => Promise<void>>
  /** Throws if Postgres doesn't work. A database that is only busy passes. */
  check(): Promise<void>
  close(): Promise<void>
}

/**
 * Converts a value from a request's JSON or URL to text. Postgres itself casts it to the column's type, with
 * its own error messages, instead of the driver guessing.
 */
export const asText = (value: unknown): string | null =>
  value === null || value === undefined ? null : typeof value === 'string' ? value : JSON.stringify(value)
