import type { ChildProcess } from 'node:child_process'
import { once } from 'node:events'
import { setTimeout as sleep } from 'node:timers/promises'

const CLOSING_TIME = 4000
const STEPS = 20
/** The server is restarted after this number of failed health checks in a row, or after one timeout. */
const MAX_FAULTS = 3

interface HealthCheck {
  url: string
  /** Whether the database runs inside the process. A restart can't repair one that runs elsewhere. */
  hasOwnDatabase: boolean
  /** How long the process may take to respond, in ms. */
  patience?: number
}

/** Runs a server and, once it is ready, restarts it whenever it ends, hangs or has lost its database. */
export function supervise(run: () => ChildProcess, { url, hasOwnDatabase, patience = 30_000 }: HealthCheck) {
  const pause = patience / STEPS
  let current: ChildProcess
  let isStopping = false

  /** Returns false if the server ended before it was ready. */
  async function start(): Promise<boolean> {
    const server = run()
    current = server
    const ended = once(server, 'exit')
    const isReady = await Promise.race([once(server, 'message').then(() => true), ended.then(() => false)])
    if (isReady) void keepAlive(server, ended)
    return isReady
  }

  async function keepAlive(server: ChildProcess, ended: Promise<unknown>) {
    const fault = await Promise.race([ended.then(() => 'ended'), findFault(server)])
    if (isStopping) return
    console.error(`[start] The backend ${fault} and is started again.`)
    server.kill('SIGKILL')
    await ended
    // Ctrl+C may end the server before `isStopping` is set. This pause leaves time for that.
    do await sleep(pause)
    while (!isStopping && !(await start().catch(reportFailure)))
  }

  async function findFault(server: ChildProcess): Promise<string> {
    for (let faults = 0; faults < MAX_FAULTS && isRunning(server); ) {
      await sleep(pause)
      const answer = await askForHealth()
      if (answer === 'silence') break
      faults = answer && (answer.ok || !hasOwnDatabase) ? 0 : faults + 1
    }
    return 'no longer answered'
  }

  /**
   * Waits for the response to a health check until `patience` is over. It waits in steps, so that a machine
   * that goes to sleep uses up only one of them.
   */
  async function askForHealth(): Promise<Response | 'silence' | undefined> {
    const question = new AbortController()
    const answer = fetch(url, { signal: question.signal }).catch(() => undefined)
    for (let step = 0; step < STEPS; step++) {
      const first = await Promise.race([answer, sleep(pause, 'silence' as const)])
      if (first !== 'silence') return first
    }
    question.abort()
    return 'silence'
  }

  async function stop() {
    isStopping = true
    if (!isRunning(current)) return
    const ended = once(current, 'exit')
    current.kill('SIGTERM')
    // In the middle of a statement, the server can't react to a signal. Killing it loses no data.
    setTimeout(() => current.kill('SIGKILL'), CLOSING_TIME).unref()
    await ended
  }

  return { start, stop }
}

const isRunning = ({ exitCode, signalCode }: ChildProcess) => exitCode === null && signalCode === null

/** Logs that the start failed: a machine without free memory may refuse even to start a process. */
function reportFailure(error: Error) {
  console.error(`[start] The backend could not be started: ${error.message}`)
  return false
}
