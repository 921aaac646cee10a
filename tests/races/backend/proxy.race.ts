import { execFileSync, spawn } from 'node:child_process'
import { once } from 'node:events'
import { existsSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { connect } from 'node:tls'
import { expect, onTestFinished, test } from 'vitest'
import { findFreePort } from '../../../scripts/ports.ts'

const NGINX = '/usr/sbin/nginx'
const guide = readFileSync('docs/deploying.md', 'utf8')

/** Starts nginx as the guide sets it up, but with one process, in front of a backend that never responds. */
async function startProxy() {
  const folder = mkdtempSync(join(tmpdir(), 'holvane-proxy-'))
  const backend = createServer(() => {}).listen(0, '127.0.0.1')
  await once(backend, 'listening')
  const port = await findFreePort()

  const certificate = ['-x509', '-newkey', 'rsa:2048', '-nodes', '-subj', '/CN=example.com']
  execFileSync('openssl', ['req', ...certificate, '-keyout', 'privkey.pem', '-out', 'fullchain.pem'], {
    cwd: folder,
    stdio: 'ignore',
  })
  const [, site] = guide.match(/```nginx\n(.*?)```/s)!
  mkdirSync(join(folder, 'conf.d'))
  writeFileSync(
    join(folder, 'conf.d/holvane.conf'),
    site!
      .replaceAll('/etc/letsencrypt/live/example.com', folder)
      .replaceAll(/listen (\[::\]:)?80;/g, '')
      .replaceAll(/listen (\[::\]:)?443/g, `listen $1${port}`)
      .replace('127.0.0.1:54321', `127.0.0.1:${(backend.address() as AddressInfo).port}`),
  )
  // The relevant part of Debian's own file, which the commands of the guide then change.
  const main = join(folder, 'nginx.conf')
  writeFileSync(
    main,
    `user www-data;
worker_processes 1;
pid ${folder}/pid;
error_log ${folder}/error.log;
events {
	worker_connections 768;
}
http {
	access_log off;
	include ${folder}/conf.d/*.conf;
}
`,
  )
  const changes = [...guide.matchAll(/^sudo (sed .*) \/etc\/nginx\/nginx\.conf$/gm)]
  // Runs them twice, since the commands have to be idempotent.
  for (const [, command] of [...changes, ...changes]) execFileSync('sh', ['-c', `${command} ${main}`])

  const nginx = spawn(NGINX, ['-c', main, '-g', 'daemon off;'], { stdio: 'ignore' })
  onTestFinished(async () => {
    nginx.kill()
    await once(nginx, 'exit')
    backend.closeAllConnections()
    backend.close()
    rmSync(folder, { recursive: true })
  })
  await expect
    .poll(() => existsSync(join(folder, 'pid')) && readFileSync(join(folder, 'pid'), 'utf8'))
    .toBeTruthy()
  return port
}

test.skipIf(!existsSync(NGINX))('five hundred open connections leave room for others', async () => {
  const port = await startProxy()
  const ask = async (host: string, localAddress: string) => {
    const from = { port, host: '127.0.0.1', localAddress, rejectUnauthorized: false }
    const socket = connect(from)
    onTestFinished(() => void socket.destroy())
    await once(socket, 'secureConnect')
    socket.write(`GET / HTTP/1.1\r\nHost: ${host}\r\n\r\n`)
    return socket
  }
  for (let n = 0; n < 500; n++) await ask('api.example.com', '127.0.0.2')
  // The site's own server isn't running.
  const [answer] = await once(await ask('example.com', '127.0.0.3'), 'data')
  expect(String(answer)).toMatch(/^HTTP\/1.1 503/)
})
