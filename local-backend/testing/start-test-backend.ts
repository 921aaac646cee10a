import { randomUUID } from 'node:crypto'
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { createClient, type SupabaseClient } from '@supabase/supabase-js'
import { signToken } from '../auth/jwt.ts'
import type { Database } from '../database/database.ts'
import { openMemoryDatabase } from '../database/open-database.ts'
import { ServerDatabase } from '../database/server-database.ts'
import { readSettings, type Settings } from '../settings.ts'
import { startBackend } from '../start-backend.ts'
import { createTestDatabase, testServer } from './test-server.ts'

export interface TestUser {
  id: string
  email: string
}

export interface TestBackend {
  url: string
  publishableKey: string
  serviceRoleKey: string
  settings: Settings
  /** Direct access to the database, for statements that no client can send. */
  database: Database
  /** Returns a real client that is signed in as this user, or a visitor's client for null. */
  clientFor: (userId: string | null) => SupabaseClient
  /** A client that bypasses RLS, as the app's own jobs do. */
  serviceClient: SupabaseClient
  createUser: (user?: {
    displayName?: string
    staffRole?: 'super_admin' | 'admin' | 'moderator'
  }) => Promise<TestUser>
  stop: () => Promise<void>
}

/** Starts a whole backend on a free port, with the schema and no data; `sql` adds a test's own tables. */
export async function startTestBackend(options: { sql?: string } = {}): Promise<TestBackend> {
  const dataDir = mkdtempSync(join(tmpdir(), 'holvane-test-'))
  const settings = readSettings({ DATA_DIR: dataDir, BACKEND_PORT: '0' })
  const database = testServer
    ? await ServerDatabase.connect(await createTestDatabase())
    : await openMemoryDatabase()
  if (options.sql) await database.exec(options.sql)
  const server = await startBackend({ settings, database })
  const { url, publishableKey, serviceRoleKey, jwtSecret } = settings

  const clientFor = (userId: string | null) => {
    if (!userId) return createClient(url, publishableKey, { auth: { persistSession: false } })
    const exp = Math.floor(Date.now() / 1000) + 3600
    const claims = { iss: `${url}/auth/v1`, sub: userId, role: 'authenticated', aud: 'authenticated', exp }
    const token = signToken(claims, jwtSecret)
    return createClient(url, publishableKey, { accessToken: async () => token })
  }

  return {
    url,
    publishableKey,
    serviceRoleKey,
    settings,
    database,
    clientFor,
    serviceClient: createClient(url, serviceRoleKey, { auth: { persistSession: false } }),
    createUser: ({ displayName = 'Test User', staffRole } = {}) =>
      database.asOwner(async (query) => {
        const user = { id: randomUUID(), email: `${randomUUID()}@holvane.test` }
        await query(
          `insert into auth.users (id, email, email_confirmed_at, raw_user_meta_data)
           values ($1, $2, now(), jsonb_build_object('display_name', $3::text))`,
          [user.id, user.email, displayName],
        )
        if (staffRole)
          await query('insert into public.user_roles (user_id, role) values ($1, $2)', [user.id, staffRole])
        return user
      }),
    stop: async () => {
      await server.close()
      await database.close()
      rmSync(dataDir, { recursive: true, force: true })
    },
  }
}
