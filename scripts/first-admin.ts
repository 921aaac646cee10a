// `npm run first-admin -- you@example.com`: makes an existing account the backend's first super admin.
import { existsSync } from 'node:fs'
import { join } from 'node:path'
import { createClient } from '@supabase/supabase-js'
import { explainFetchErrors } from '../local-backend/http/explain-fetch-errors.ts'

const [email] = process.argv.slice(2)
// `fail` returns `never`, so TypeScript treats `email` as a string from here on.
if (!email) fail('Name the account: npm run first-admin -- you@example.com')

const localKeys = join(process.env.DATA_DIR || '.data', 'backend.env')
// Loading the file doesn't replace variables that are already set. It has to happen before the
// next line reads them.
if (!process.env.SUPABASE_URL && existsSync(localKeys)) process.loadEnvFile(localKeys)
const { SUPABASE_URL, SUPABASE_SERVICE_ROLE_KEY } = process.env
if (!SUPABASE_URL || !SUPABASE_SERVICE_ROLE_KEY) {
  fail('Start the system first, or set SUPABASE_URL and SUPABASE_SERVICE_ROLE_KEY.')
}

explainFetchErrors()
const backend = createClient(SUPABASE_URL, SUPABASE_SERVICE_ROLE_KEY, { auth: { persistSession: false } })
const { error } = await backend.rpc('make_first_super_admin', { account_email: email })
// The client returns a refusal by the database as `error` instead of throwing it, so without this
// check the success message would follow a failure.
if (error) fail(error.message)
console.log(`${email} is the super admin now.`)

function fail(reason: string): never {
  console.error(reason)
  process.exit(1)
}
