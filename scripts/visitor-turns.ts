import { setImmediate as afterOtherWork, setTimeout as sleep } from 'node:timers/promises'
import { takeTurns } from '../local-backend/fair-shares.ts'
import { visitorAddressOf } from '../local-backend/http/loopback.ts'
import { MEMBERS_LIMIT, possibleSize } from '../src/lib/backend/body-size.ts'

const takeTurn = takeTurns({ each: 4 })
/** What takes longer waits for somebody else, such as the AI gateway, and keeps this process from nothing. */
const LONGEST_TURN = 3000

/** Webhooks: the backend sends everybody's from one address, so none waits for the answer to another. */
const FOR_MACHINES = /^\/(api|brenvik)\//

// Large bodies are kept in memory as a whole, until the AI gateway has answered about their photos. Those of a card stay
// below the second limit, and collectors at one event, who share an address, send them at the same time.
const takeLargeTurn = takeTurns({ each: 16 })
const takeHugeTurn = takeTurns({ each: 4 })
const HUGE_BODY = 8 * 1024 * 1024

/** Lets other people's requests in between when a flood comes from one address. */
export async function inVisitorsTurn(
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
    // Many a page is drawn without a pause, and the requests of others are only read between two of them.
    await afterOtherWork()
    answered = answer()
    if (!isForMachines) await Promise.race([answered, sleep(LONGEST_TURN, undefined, { ref: false })])
  })
  return answered!
}
