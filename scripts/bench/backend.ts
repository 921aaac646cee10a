import { startTestBackend } from '../../local-backend/testing/start-test-backend.ts'
import { format, measureRate } from './measure.ts'

/** Measures how fast the local backend serves the smallest read that a page makes. */
export async function benchBackend(): Promise<string[]> {
  const backend = await startTestBackend()
  const { id } = await backend.createUser()
  const visitor = backend.clientFor(null)
  const rate = await measureRate(async () => {
    const { error } = await visitor.from('profiles').select('*').eq('id', id).single()
    if (error) throw error
  }, 16)
  await backend.stop()
  return [`Local backend: ${format(rate)} reads by key a second`]
}
