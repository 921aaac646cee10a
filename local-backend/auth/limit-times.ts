import { pluralize } from '../../src/lib/base/pluralize.ts'
import { Refusal } from '../http/responses.ts'

const MINUTE = 60_000

/** Limits how often each name may do something: `most` times within `minutes` after the first time. */
export function rateLimit(most: number, minutes: number, refusal: string) {
  /** Sorted by their end, since all are equally long. */
  const periods = new Map<string, { times: number; ends: number }>()

  /** Throws if the name has reached the limit. */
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
    throw new Refusal(429, { code: 'over_request_rate_limit', message })
  }

  /** Counts one use, or throws at the limit. Returns a function that takes the use back. */
  function take(name: string): () => void {
    check(name)
    const period = periods.get(name) ?? { times: 0, ends: performance.now() + minutes * MINUTE }
    periods.set(name, period)
    period.times++
    return () => void period.times--
  }

  return { check, take }
}
