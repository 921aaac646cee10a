import { randomUUID } from 'node:crypto'
import type { PostgrestError } from '@supabase/supabase-js'
import { startTestBackend, type TestBackend } from '../local-backend/testing/start-test-backend.ts'

export interface Marketplace extends TestBackend {
  seller: string
  buyer: string
  other: string
  moderator: string
  admin: string
  /** Inserts a listing without the checks for clients, by default an approved single, and returns its id. */
  makeListing: (columns?: Record<string, unknown>) => Promise<string>
  /** Stores a file without content in this user's folder of `listing-images`, and returns its URL. */
  storePhoto: (owner?: string) => Promise<string>
  /**
   * Inserts a row as this user, and returns the stored row, if there is one. Reads it separately: a row that
   * the insert itself returns also has to pass the policies for reading, which may refuse what the policies
   * for writing accept.
   */
  insert: (
    user: string | null,
    table: string,
    row: object,
  ) => Promise<{ data: ReturnType<typeof JSON.parse>; error: PostgrestError | null }>
  readListing: (id: string) => Promise<Record<string, unknown>>
  /** Runs a statement with all rights. */
  asOwner: <Row = Record<string, unknown>>(sql: string, params?: unknown[]) => Promise<Row[]>
  /** Runs a statement as this user, or as a visitor for null, where SQL is simpler than the client. */
  as: (
    user: string | null,
    sql: string,
    params?: unknown[],
  ) => Promise<{ rows: Record<string, unknown>[]; affected: number }>
}

/** Starts a backend with one user of every kind. */
export async function openMarketplace(): Promise<Marketplace> {
  const backend = await startTestBackend()
  const add = async (displayName: string, staffRole?: 'admin' | 'moderator') =>
    (await backend.createUser({ displayName, staffRole })).id
  const asOwner: Marketplace['asOwner'] = (sql, params) =>
    backend.database.asOwner(async (query) => (await query<never>(sql, params)).rows)

  const as: Marketplace['as'] = (user, sql, params) => {
    const role = user ? 'authenticated' : 'anon'
    const claims = { role, sub: user ?? undefined, iss: `${backend.url}/auth/v1` }
    return backend.database.as({ role, claims }, (query) => query(sql, params))
  }

  const seller = await add('Seller')
  const makeListing = async (columns: Record<string, unknown> = {}) => {
    const listing = {
      seller_id: seller,
      title: 'Umbreon VMAX',
      category: 'singles',
      game: 'pokemon',
      condition: 'near_mint',
      price: 1000,
      status: 'approved',
      approved_at: '2026-01-01',
      ...columns,
    }
    const names = Object.keys(listing).join(', ')
    const [row] = await asOwner<{ id: string }>(
      `insert into listings (${names}) select ${names} from jsonb_populate_record(null::listings, $1) returning id`,
      [listing],
    )
    return row!.id
  }
  const storePhoto = async (owner = seller) => {
    const name = `${owner}/${randomUUID()}.jpg`
    await asOwner(
      `insert into storage.objects (bucket_id, name, version) values ('listing-images', $1, $2)`,
      [name, randomUUID()],
    )
    return `${backend.url}/storage/v1/object/public/listing-images/${name}`
  }
  const insert: Marketplace['insert'] = async (user, table, row) => {
    const readRows = async () => (await backend.serviceClient.from(table).select().throwOnError()).data
    const before = new Set((await readRows()).map((known) => JSON.stringify(known)))
    const { error } = await backend.clientFor(user).from(table).insert(row)
    const data = (await readRows()).find((found) => !before.has(JSON.stringify(found))) ?? null
    return { data, error }
  }
  return {
    ...backend,
    seller,
    buyer: await add('Buyer'),
    other: await add('Other'),
    moderator: await add('Moderator', 'moderator'),
    admin: await add('Admin', 'admin'),
    makeListing,
    storePhoto,
    insert,
    readListing: async (id) => (await asOwner('select * from listings where id = $1', [id]))[0]!,
    asOwner,
    as,
  }
}
