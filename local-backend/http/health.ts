import { setTimeout as sleep } from 'node:timers/promises'
import type { Service } from '../backend.ts'

/** Shorter than the supervisor's timeout, to tell a hanging database from a hanging process. */
const TIMEOUT_MS = 5000

/** Returns 503 if the database fails or exceeds the timeout, otherwise 200. */
export const healthService: Service = async (_request, _path, { database }) => {
  const answered = database.check().then(
    () => 200,
    () => 503,
  )
  return new Response(null, {
    status: await Promise.race([answered, sleep(TIMEOUT_MS, 503, { ref: false })]),
  })
}
