/*
 * Checks that `supervise` replaces a server that was killed, hangs or answers 503, and that `stop`
 * ends the replacement too. The test spawns a small HTTP server as a child process, sends it one
 * signal, then polls until a second process has been started and responds.
 */
import { type ChildProcess, spawn } from 'node:child_process'
import { expect, onTestFinished, test, vi } from 'vitest'
import { findFreePort } from './ports.ts'
import { supervise } from './supervise.ts'

const WITHIN_A_MINUTE = { timeout: 60_000 }

/** Returns the code of a server that reports a lost database after the signal USR2. */
const makeServer = (port: number) => `
  let status = 200
  process.on('SIGUSR2', () => { status = 503 })
  const server = require('node:http').createServer((_, answer) => answer.writeHead(status).end())
  server.listen(${port}, '127.0.0.1', () => process.send('ready'))`

// Windows can only end a process.
const signals = process.platform === 'win32' ? ['SIGKILL'] : ['SIGKILL', 'SIGSTOP', 'SIGUSR2']

test.each(signals as NodeJS.Signals[])('a server comes back after %s', async (signal) => {
  vi.spyOn(console, 'error').mockReturnValue()
  const port = await findFreePort()
  const started: ChildProcess[] = []
  const run = () => {
    const stdio = ['ignore', 'inherit', 'inherit', 'ipc'] as const
    started.push(spawn(process.execPath, ['-e', makeServer(port)], { stdio: [...stdio] }))
    return started.at(-1)!
  }
  const url = `http://127.0.0.1:${port}`
  const isWell = () =>
    fetch(url, { signal: AbortSignal.timeout(1000) }).then(
      ({ ok }) => ok,
      () => false,
    )
  // A patience of 3000 makes the supervisor's pause 150 ms, so three failed checks take about half
  // a second and a frozen server is given up after about three. `hasOwnDatabase` must be true:
  // otherwise a 503 counts as healthy and the SIGUSR2 case never restarts.
  const server = supervise(run, { url, hasOwnDatabase: true, patience: 3000 })
  onTestFinished(server.stop)

  expect(await server.start()).toBe(true)
  started[0]!.kill(signal)
  await expect.poll(() => started.length, WITHIN_A_MINUTE).toBeGreaterThan(1)
  await expect.poll(isWell, WITHIN_A_MINUTE).toBe(true)
  await server.stop()
  expect(await isWell()).toBe(false)
})
