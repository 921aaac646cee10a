import { fork } from 'node:child_process'
import { once } from 'node:events'
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { findFreePort } from '../scripts/ports.ts'

test('a backend whose parent process is killed while it starts exits, too', async () => {
  const dataDir = mkdtempSync(join(tmpdir(), 'holvane-test-'))
  const env = { DATA_DIR: dataDir, DEMO_DATA: 'off', BACKEND_PORT: String(await findFreePort()) }
  const backend = fork('local-backend/main.ts', { env: { ...process.env, ...env }, stdio: 'ignore' })
  try {
    await once(backend, 'spawn')
    backend.disconnect()
    expect(await once(backend, 'exit')).toEqual([0, null])
  } finally {
    backend.kill('SIGKILL')
    rmSync(dataDir, { recursive: true, force: true })
  }
}, 60_000)
