/*
 * Runs a separate backend and app for one test, so that it can kill them and start them again.
 * `makeInstallation` fixes what must survive a restart: the data folder, the port and the keys.
 * Each `start` launches the backend first, because the app needs the settings file that the
 * backend writes, and returns clients and helpers for that run. `remove` ends all processes and
 * deletes the folder.
 */
import { type ChildProcess, fork } from 'node:child_process'
import { randomUUID } from 'node:crypto'
import { once } from 'node:events'
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { parseEnv } from 'node:util'
import { createClient } from '@supabase/supabase-js'
import { signToken } from '../../../local-backend/auth/jwt'
import { readSettings, readVapidKeys } from '../../../local-backend/settings'
import { createTestDatabase, testServer } from '../../../local-backend/testing/test-server'
import { findFreePortFrom } from '../../../scripts/ports'
import { startSecondApp } from '../second-app'
import { settings } from '../settings'

/** Kills a process immediately, so that it can't finish anything. */
export async function killHard(child: ChildProcess) {
  // `kill` returns false if the process has already ended. Waiting for `exit` would then never
  // finish, as the event is over.
  if (child.kill('SIGKILL')) await once(child, 'exit')
}

/** Creates a backend on disk and an app for one test, which can be killed and restarted on the same data. */
export async function makeInstallation(appEnv: NodeJS.ProcessEnv, trustedCertificate: string) {
  const dataDir = mkdtempSync(join(tmpdir(), 'holvane-installation-'))
  // Searches upwards from the port after the one in the test settings. The port stays the same for
  // every start, so the previous app must be gone before the next one begins.
  const PORT = String(await findFreePortFrom(Number(settings.PORT) + 1))
  const env = {
    DATA_DIR: dataDir,
    DATABASE_URL: testServer && (await createTestDatabase()),
    DEMO_DATA: 'off',
    BACKEND_PORT: '0',
    APP_URL: `http://127.0.0.1:${PORT}`,
  }
  // Read once for all starts, so tokens signed before a restart still match the keys used after
  // it.
  const keys = readSettings(env)
  const vapid = readVapidKeys(keys, {})
  const certificateFile = join(dataDir, 'trusted.pem')
  writeFileSync(certificateFile, trustedCertificate)
  // Also keeps the processes of earlier starts. Those already killed do no harm, as `killHard`
  // skips them.
  const started: ChildProcess[] = []

  async function start() {
    // The backend gets only `env`, not the test's own environment, and an empty `execArgv` keeps
    // it from inheriting the test runner's Node flags. The `ipc` channel carries the message
    // awaited below.
    const backend = fork('local-backend/main.ts', {
      env,
      execArgv: [],
      stdio: ['ignore', 'ignore', 'inherit', 'ipc'],
    })
    started.push(backend)
    await once(backend, 'message')
    // Must be read after the message and again at each start: with `BACKEND_PORT` 0 the system
    // picks a free port, so the backend's address can change.
    const backendEnv = parseEnv(readFileSync(join(dataDir, 'backend.env'), 'utf8'))
    // Later entries win, so `appEnv` can override any of the values above it, including those from
    // the backend.
    const app = await startSecondApp({
      ...backendEnv,
      PORT,
      PUSH_FANOUT_SECRET: keys.fanoutSecret,
      VAPID_PUBLIC_KEY: vapid.publicKey,
      VAPID_PRIVATE_KEY: vapid.privateKey,
      VAPID_SUBJECT: 'mailto:support@holvane.test',
      NODE_EXTRA_CA_CERTS: certificateFile,
      ...appEnv,
    })
    started.push(app.child)
    // Loads the app's mail code in advance. Otherwise, the first mail takes longer than the backend waits.
    await fetch(`${app.url}/brenvik/email/auth/preview`, {
      method: 'POST',
      headers: { authorization: `Bearer ${keys.platformKey}` },
      body: JSON.stringify({ type: 'signup' }),
    })

    const connect = (key: string) =>
      createClient(backendEnv.SUPABASE_URL!, key, { auth: { persistSession: false } })
    const service = connect(keys.serviceRoleKey)
    return {
      backend,
      app: app.child,
      service,
      visitor: connect(keys.publishableKey),
      // Acts as this user without a password: the token is signed here with the backend's secret
      // and takes the place of the client's key.
      clientFor: (sub: string) =>
        connect(signToken({ sub, role: 'authenticated', exp: 4_000_000_000 }, keys.jwtSecret)),
      // Makes a member with a random address, so repeated calls don't collide. The `profiles` row
      // is only updated here, so it must exist once the user is created.
      async addVerifiedMember() {
        const email = `${randomUUID()}@mail.test`
        const { data, error } = await service.auth.admin.createUser({
          email,
          password: randomUUID(),
          email_confirm: true,
        })
        // The auth client returns this error instead of throwing it, unlike the query below with
        // `throwOnError`.
        if (error) throw error
        await service.from('profiles').update({ verified: true }).eq('id', data.user.id).throwOnError()
        return data.user.id
      },
      /** Calls an endpoint as the scheduler does. */
      async schedule(path: string) {
        const headers = { apikey: keys.hookSecret, authorization: `Bearer ${keys.serviceRoleKey}` }
        return (await fetch(app.url + path, { method: 'POST', headers })).json()
      },
    }
  }

  async function remove() {
    // The processes have to be gone before the folder is deleted, or they could still write to it.
    await Promise.all(started.map(killHard))
    rmSync(dataDir, { recursive: true, force: true })
  }

  return { start, remove }
}

/**
 * Derived from what `start` resolves to, so the type follows when a client or helper is added
 * there.
 */
export type RunningSystem = Awaited<ReturnType<Awaited<ReturnType<typeof makeInstallation>>['start']>>
