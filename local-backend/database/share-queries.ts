import { takeTurns } from '../fair-shares.ts'
import { sharerOf } from '../http/caller.ts'
import { isLoopback } from '../http/loopback.ts'
import type { Caller } from './database.ts'

/** Several visitors may share an address, and all pages that an app server renders come from the same one. */
const VISITOR_QUERIES = 7
const MEMBER_QUERIES = 3

/** One caller's flood of queries waits for itself, and for nobody else. */
export function shareQueries() {
  const visitors = takeTurns({ each: VISITOR_QUERIES })
  const members = takeTurns({ each: MEMBER_QUERIES })
  return <T>(caller: Caller, query: () => Promise<T>): Promise<T> => {
    if (caller.role === 'authenticated') return members(sharerOf(caller), query)
    // Jobs and the app beside this backend speak for everybody.
    const isOwnMachine = isLoopback(caller.address ?? 'localhost')
    return caller.role === 'service_role' || isOwnMachine ? query() : visitors(caller.address, query)
  }
}
