import { setTimeout as sleep } from 'node:timers/promises'
import { Refusal } from '../http/responses.ts'

const WINDOW = 5 * 60_000
const MAX_FAILURES_PER_ACCOUNT = 10
const MANY_FAILURES_OF_AN_ADDRESS = 100
const SLOWDOWN = 1000

const failures = new Map<string, number>()
let windowEnds = 0

/**
 * Runs a check of a password unless too many for this account failed lately. The limit counts each address by itself:
 * nobody can lock somebody else out by guessing. A whole mobile network may share an address, so one that guesses at
 * many accounts is only slowed down.
 */
export async function limitGuesses(
  address: string,
  email: string,
  check: () => Promise<boolean>,
  slowDown: () => Promise<unknown> = () => sleep(SLOWDOWN),
) {
  if (Date.now() >= windowEnds) {
    failures.clear()
    windowEnds = Date.now() + WINDOW
  }
  const account = `${address} ${email}`
  const failed = (key: string) => failures.get(key) ?? 0
  if (failed(account) >= MAX_FAILURES_PER_ACCOUNT) {
    throw new Refusal(429, { code: 'over_request_rate_limit', message: 'Request rate limit reached' })
  }

  // Counted before the slow check: otherwise a thousand guesses sent at once would all get through.
  const count = (change: 1 | -1) => {
    for (const key of [account, address]) failures.set(key, Math.max(0, failed(key) + change))
  }
  const isSlow = failed(address) >= MANY_FAILURES_OF_AN_ADDRESS
  count(1)
  let isWrong = false
  try {
    if (isSlow) await slowDown()
    isWrong = !(await check())
    return !isWrong
  } finally {
    // Whoever left before the check has guessed nothing.
    if (!isWrong) count(-1)
  }
}
