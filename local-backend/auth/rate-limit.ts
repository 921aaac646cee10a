import { pluralize } from '../../src/lib/base/pluralize.ts'
import { HttpError } from '../http/responses.ts'

const MINUTE = 60_000

/**
 * Limits uses per `name`, a key such as an account or IP address: `most` uses within `minutes` of the first.
 */
export function rateLimit(most: number, minutes: number, refusal: string) {
  /** The current period of each key, sorted by `ends`, since all periods are equally long. */
  const periods = new Map<string, { times: number; ends: number }>()

  /** Throws if the key has reached its limit. */
  function check(name: string) {
    const now = performance.now()
    for (const [old, { ends }] of periods) {
      if (ends > now) break
      periods.delete(old)
    }
    const period = periods.get(name)
    if (!period || period.times < most) return
    const wait = pluralize(Math.ceil((period.ends - now) / MINUTE), 'minute')
    const message = `${refusal} Please try again in ${wait}.`
    throw new HttpError(429, { code: 'over_request_rate_limit', message })
  }

  /** Counts one use, or throws at the limit. Returns a function that undoes this. */
  function take(name: string): () => void {
    check(name)
    const period = periods.get(name) ?? { times: 0, ends: performance.now() + minutes * MINUTE }
    periods.set(name, period)
    period.times++
    return () => void period.times--
  }

  return { check, take }
}
