import { setImmediate as afterOtherWork, setTimeout as sleep } from 'node:timers/promises'
import { visitorAddressOf } from '../local-backend/http/loopback.ts'
import { makeTaskQueue } from '../local-backend/task-queue.ts'
import { MEMBERS_LIMIT, possibleSize } from '../src/lib/backend/body-size.ts'

const takeTurn = makeTaskQueue({ each: 4 })
/**
 * A slot is freed after this time (ms): a slower request is waiting for another service, such as the AI
 * gateway, and doesn't block this process.
 */
const LONGEST_TURN = 3000

/** Paths of webhooks. The backend calls them from one IP address for everybody, so none waits for another. */
const FOR_MACHINES = /^\/(api|brenvik)\//

// Large bodies stay in memory until the AI gateway has responded about their photos. A card's photos are
// below `HUGE_BODY`, and collectors at one event, who share an IP address, send them concurrently.
const takeLargeTurn = makeTaskQueue({ each: 16 })
const takeHugeTurn = makeTaskQueue({ each: 4 })
const HUGE_BODY = 8 * 1024 * 1024

/** Queues requests by visitor, so that a flood from one IP address doesn't delay other visitors. */
export async function queueByVisitor(
  request: Request,
  answer: () => Response | Promise<Response>,
): Promise<Response> {
  const visitor = visitorAddressOf(request)
  const size = possibleSize(request)
  if (size > MEMBERS_LIMIT)
    return (size < HUGE_BODY ? takeLargeTurn : takeHugeTurn)(visitor, async () => answer())
  const isForMachines = FOR_MACHINES.test(new URL(request.url).pathname)
  let answered: Response | Promise<Response> | undefined
  await takeTurn(visitor, async () => {
    // Lets other people's requests be read first. Otherwise, many pages could be rendered without a pause.
    await afterOtherWork()
    answered = answer()
    if (!isForMachines) await Promise.race([answered, sleep(LONGEST_TURN, undefined, { ref: false })])
  })
  return answered!
}
