import { afterAll } from 'vitest'
import { startTestBackend } from '../../local-backend/testing/start-test-backend.ts'

/**
 * Starts a backend for app code. Code that runs on the server uses the service role, and all other code is
 * signed in as a member. The test file also needs
 * `vi.mock('@/lib/backend/supabase', () => import('../member-backend.ts'))`.
 */
export const backend = await startTestBackend()
export const supabase = backend.clientFor((await backend.createUser()).id)
process.env.SUPABASE_URL = backend.url
process.env.SUPABASE_SERVICE_ROLE_KEY = backend.serviceRoleKey
afterAll(() => backend.stop())
