import type { ChildProcess } from 'node:child_process'
import { once } from 'node:events'
import { setTimeout as sleep } from 'node:timers/promises'

const CLOSING_TIME = 4000
const PROBES = 3

interface HealthCheck {
  url: string
  /** A database inside the process comes back with it. For one outside, a restart does nothing. */
  hasOwnDatabase: boolean
  /** How long the process may answer nothing. */
  patience?: number
}

/** Runs a server and, once it was ready, starts it again whenever it ends, hangs or has lost its database. */
export function supervise(run: () => ChildProcess, { url, hasOwnDatabase, patience = 30_000 }: HealthCheck) {
  const pause = patience / 20
  let server: ChildProcess
  let isStopping = false
  const isRunning = () => server.exitCode === null && server.signalCode === null

  /** False when it ended before it was ready. */
  async function start(): Promise<boolean> {
    server = run()
    const ended = once(server, 'exit')
    const isReady = await Promise.race([once(server, 'message').then(() => true), ended.then(() => false)])
    if (isReady) void keepAlive(ended)
    return isReady
  }

  async function keepAlive(ended: Promise<unknown>) {
    const fault = await Promise.race([ended.then(() => 'ended'), findSilence()])
    if (isStopping) return
    console.error(`[start] The backend ${fault} and is started again.`)
    server.kill('SIGKILL')
    await ended
    // Ctrl+C reaches it too, perhaps first.
    do await sleep(pause)
    while (!isStopping && !(await start()))
  }

  async function findSilence(): Promise<string> {
    for (let missed = 0; missed < PROBES && isRunning(); ) {
      await sleep(pause)
      const signal = AbortSignal.timeout(patience / PROBES - pause)
      const answer = await fetch(url, { signal }).catch(() => undefined)
      missed = answer && (answer.ok || !hasOwnDatabase) ? 0 : missed + 1
    }
    return 'no longer answered'
  }

  async function stop() {
    isStopping = true
    if (!isRunning()) return
    const ended = once(server, 'exit')
    server.kill('SIGTERM')
    // In the middle of a statement it hears no signal. Its data survives being killed.
    setTimeout(() => server.kill('SIGKILL'), CLOSING_TIME).unref()
    await ended
  }

  return { start, stop }
}
