import { randomUUID } from 'node:crypto'
import { readFileSync } from 'node:fs'
import { parseEnv } from 'node:util'
import { createClient, type SupabaseClient } from '@supabase/supabase-js'
import { settings } from './settings'

export type DemoAccount = 'admin' | 'moderator' | 'seller' | 'buyer' | 'bidder'

export interface Member {
  userId: string
  email: string
  name: string
  /** A client that is signed in as this member. */
  client: SupabaseClient
}

/** A client of the backend behind the pages, with the rights of a visitor. */
export const connect = () => connectWith('SUPABASE_PUBLISHABLE_KEY')

/** A client that bypasses RLS, for preparing a journey's rows and reading what it has saved. */
export const connectAsService = () => connectWith('SUPABASE_SERVICE_ROLE_KEY')

/** The URL and the keys of the backend behind the pages. */
export const readBackendEnv = () => parseEnv(readFileSync(`${settings.DATA_DIR}/backend.env`, 'utf8'))

function connectWith(key: string) {
  const environment = readBackendEnv()
  return createClient(environment.SUPABASE_URL!, environment[key]!, { auth: { persistSession: false } })
}

export async function connectAs(account: DemoAccount | Pick<Member, 'email'>) {
  const client = connect()
  const { data, error } = await client.auth.signInWithPassword({
    email: typeof account === 'string' ? `${account}@holvane.test` : account.email,
    password: settings.DEMO_PASSWORD,
  })
  if (error) throw error
  return { client, userId: data.user.id, session: data.session }
}

/** Creates an account for one journey. Journeys run in parallel, so each may only change its own data. */
export async function createMember({
  name = `Collector ${randomUUID().slice(0, 6)}`,
  role,
  profile,
}: {
  name?: string
  role?: 'moderator' | 'admin' | 'super_admin'
  profile?: Record<string, unknown>
} = {}): Promise<Member> {
  const service = connectAsService()
  const email = `${randomUUID()}@mail.test`
  const { error } = await service.auth.admin.createUser({
    email,
    password: settings.DEMO_PASSWORD,
    email_confirm: true,
    user_metadata: { display_name: name },
  })
  if (error) throw error
  const { client, userId } = await connectAs({ email })
  if (profile) await service.from('profiles').update(profile).eq('id', userId).throwOnError()
  if (role) await service.from('user_roles').insert({ user_id: userId, role }).throwOnError()
  return { userId, email, name, client }
}

/** Creates a listing that waits for approval. */
export async function listAsSeller(title: string, seller: Member): Promise<{ id: string; title: string }> {
  const { client, userId } = seller
  const card = { title, category: 'singles', game: 'pokemon', condition: 'near_mint', price: 450 }
  const listing = { ...card, seller_id: userId }
  return (await client.from('listings').insert(listing).select('id, title').single().throwOnError()).data
}
