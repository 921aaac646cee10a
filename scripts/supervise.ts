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
  let current: ChildProcess
  let isStopping = false

  /** False when it ended before it was ready. */
  async function start(): Promise<boolean> {
    const server = run()
    current = server
    const ended = once(server, 'exit')
    const isReady = await Promise.race([once(server, 'message').then(() => true), ended.then(() => false)])
    if (isReady) void keepAlive(server, ended)
    return isReady
  }

  async function keepAlive(server: ChildProcess, ended: Promise<unknown>) {
    const fault = await Promise.race([ended.then(() => 'ended'), findSilence(server)])
    if (isStopping) return
    console.error(`[start] The backend ${fault} and is started again.`)
    server.kill('SIGKILL')
    await ended
    // Ctrl+C reaches it too, perhaps first.
    do await sleep(pause)
    while (!isStopping && !(await start().catch(reportFailure)))
  }

  async function findSilence(server: ChildProcess): Promise<string> {
    for (let missed = 0; missed < PROBES && isRunning(server); ) {
      await sleep(pause)
      const signal = AbortSignal.timeout(patience / PROBES - pause)
      const answer = await fetch(url, { signal }).catch(() => undefined)
      missed = answer && (answer.ok || !hasOwnDatabase) ? 0 : missed + 1
    }
    return 'no longer answered'
  }

  async function stop() {
    isStopping = true
    if (!isRunning(current)) return
    const ended = once(current, 'exit')
    current.kill('SIGTERM')
    // In the middle of a statement it hears no signal. Its data survives being killed.
    setTimeout(() => current.kill('SIGKILL'), CLOSING_TIME).unref()
    await ended
  }

  return { start, stop }
}

const isRunning = ({ exitCode, signalCode }: ChildProcess) => exitCode === null && signalCode === null

/** A machine without memory may refuse even to start a process. */
function reportFailure(error: Error) {
  console.error(`[start] The backend could not be started: ${error.message}`)
  return false
}
