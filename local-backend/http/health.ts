import { setTimeout as sleep } from 'node:timers/promises'
import type { Service } from '../backend.ts'

/** Less than the supervisor waits: a database that hangs is told apart from a process that does. */
const PATIENCE = 5000

/** Whether the database answers: 200 or 503. */
export const healthService: Service = async (_request, _path, { database }) => {
  const answered = database.check().then(
    () => 200,
    () => 503,
  )
  return new Response(null, { status: await Promise.race([answered, sleep(PATIENCE, 503, { ref: false })]) })
}
