import { setTimeout as sleep } from 'node:timers/promises'
import { takeTurns } from '../local-backend/fair-shares.ts'
import { hasLargeBody } from '../local-backend/http/body-parts.ts'
import { visitorAddressOf } from '../local-backend/http/loopback.ts'

const takeTurn = takeTurns({ each: 4 })
/** What takes longer waits for somebody else, such as the AI gateway, and keeps this process from nothing. */
const LONGEST_TURN = 3000

/** Webhooks: the backend sends everybody's from one address. */
const FOR_MACHINES = /^\/(api|brenvik)\//

/** Large bodies are kept in memory as a whole, however long they take to arrive. */
const takeLargeTurn = takeTurns({ each: 4 })

/** Lets other people's requests in between when a flood comes from one address. */
export async function inVisitorsTurn(
  request: Request,
  answer: () => Response | Promise<Response>,
): Promise<Response> {
  const visitor = visitorAddressOf(request)
  if (hasLargeBody(request)) return takeLargeTurn(visitor, async () => answer())
  if (FOR_MACHINES.test(new URL(request.url).pathname)) return answer()
  let answered: Response | Promise<Response> | undefined
  await takeTurn(visitor, async () => {
    answered = answer()
    await Promise.race([answered, sleep(LONGEST_TURN, undefined, { ref: false })])
  })
  return answered!
}
