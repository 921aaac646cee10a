import { readFileSync } from 'node:fs'
import { parseEnv } from 'node:util'
import { createClient } from '@supabase/supabase-js'
import { settings } from '../../playwright.config'

export type DemoAccount = 'admin' | 'moderator' | 'seller' | 'buyer'

/** A client of the backend behind the pages, with the rights of a visitor or of a demo account. */
export function connect() {
  const { SUPABASE_URL, SUPABASE_PUBLISHABLE_KEY } = parseEnv(
    readFileSync(`${settings.DATA_DIR}/backend.env`, 'utf8'),
  )
  return createClient(SUPABASE_URL!, SUPABASE_PUBLISHABLE_KEY!, { auth: { persistSession: false } })
}

export async function connectAs(account: DemoAccount) {
  const client = connect()
  const { data, error } = await client.auth.signInWithPassword({
    email: `${account}@holvane.test`,
    password: settings.DEMO_PASSWORD,
  })
  if (error) throw error
  return { client, userId: data.user.id }
}

export async function listAsSeller(title: string): Promise<{ id: string; title: string }> {
  const { client, userId } = await connectAs('seller')
  const card = { title, category: 'singles', game: 'pokemon', condition: 'near_mint', price: 450 }
  const listing = { ...card, seller_id: userId }
  return (await client.from('listings').insert(listing).select('id, title').single().throwOnError()).data
}
