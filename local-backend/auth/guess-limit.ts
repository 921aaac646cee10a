import { Refusal } from '../http/responses.ts'

const WINDOW = 5 * 60_000
const MAX_FAILURES_PER_ACCOUNT = 10
const MAX_FAILURES_PER_ADDRESS = 100

const failures = new Map<string, number>()
let windowEnds = 0

/**
 * Runs a check of a password unless too many failed lately. The limit for one account counts each address
 * by itself: nobody can lock somebody else out by guessing.
 */
export async function limitGuesses(address: string, email: string, check: () => Promise<boolean>) {
  if (Date.now() >= windowEnds) {
    failures.clear()
    windowEnds = Date.now() + WINDOW
  }
  const account = `${address} ${email}`
  const failed = (key: string) => failures.get(key) ?? 0
  if (failed(account) >= MAX_FAILURES_PER_ACCOUNT || failed(address) >= MAX_FAILURES_PER_ADDRESS) {
    throw new Refusal(429, { code: 'over_request_rate_limit', message: 'Request rate limit reached' })
  }

  // Counted before the slow check: otherwise a thousand guesses sent at once would all get through.
  const count = (change: 1 | -1) => {
    for (const key of [account, address]) failures.set(key, Math.max(0, failed(key) + change))
  }
  count(1)
  const isRight = await check()
  if (isRight) count(-1)
  return isRight
}
