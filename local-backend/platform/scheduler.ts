import { type IncomingMessage, request } from 'node:http'
import { text } from 'node:stream/consumers'

const MINUTE = 60_000
const HOUR = 60 * MINUTE
const ROUNDS_A_DAY = 24

const RATES = ['yuyutei-forex-sync', 'pokemon-fx-sync']
const TICKS = [
  'yuyutei-auto-sync',
  'gundam-yuyutei-auto-sync',
  'pokemon-scrydex-auto-sync',
  'riftbound-scrydex-auto-sync',
]

/** Replaces an external scheduler such as cron: runs a round after a minute, and then every hour. */
export function startScheduler(appUrl: string, secret: string) {
  const runRound = makeRounds((hook) => post(`${appUrl}/api/public/hooks/${hook}`, secret))
  setTimeout(() => {
    void runRound()
    setInterval(runRound, HOUR).unref()
  }, MINUTE).unref()
}

/**
 * Returns a function that runs a round. Exchange rates come before prices and prices before repricing, so
 * that each step uses what the one before has fetched.
 */
export function makeRounds(callHook: (hook: string) => Promise<void>) {
  const open = new Set<string>()
  let rounds = 0

  async function call(hook: string) {
    if (open.has(hook)) return
    open.add(hook)
    await callHook(hook).catch((error: Error) =>
      console.error(`[scheduler] ${hook} failed: ${error.message}`),
    )
    open.delete(hook)
  }

  return async () => {
    if (rounds++ % ROUNDS_A_DAY === 0) await Promise.all(RATES.map(call))
    await Promise.all(TICKS.map(call))
    await call('market-linked-reprice')
  }
}

/** Calls a hook, and waits for its response without a timeout. `fetch` would give up after five minutes. */
async function post(url: string, secret: string) {
  const answer = await new Promise<IncomingMessage>((resolve, reject) => {
    request(url, { method: 'POST', headers: { apikey: secret }, agent: false }, resolve)
      .on('error', reject)
      .end()
  })
  const body = await text(answer)
  // Includes the body, because an exchange rate that could not be fetched is reported nowhere else.
  if (answer.statusCode !== 200) throw new Error(`status ${answer.statusCode} ${body.slice(0, 500)}`)
}
