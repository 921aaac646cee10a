import { execFileSync } from 'node:child_process'
import { chownSync, existsSync, globSync, mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { delimiter, dirname, join } from 'node:path'

/** Returns the folder with the Postgres server's programs: from `PATH`, or else Debian's newest version. */
export function findPostgres(): string | undefined {
  const onPath = (process.env.PATH ?? '').split(delimiter).map((folder) => join(folder, 'initdb'))
  const debian = globSync('/usr/lib/postgresql/*/bin/initdb').sort().reverse()
  const initdb = [...onPath, ...debian].find((file) => existsSync(file))
  return initdb && dirname(initdb)
}

/**
 * Starts an empty server in its own folder. It listens on a socket in that folder, and on no port. Unless it
 * has to be durable, it never waits for the disk.
 */
export function startPostgres({ isDurable = false } = {}) {
  const programs = findPostgres()
  if (!programs) throw new Error('No Postgres server was found: `npm run test:races` installs one.')
  const folder = mkdtempSync(join(tmpdir(), 'holvane-races-'))
  const data = join(folder, 'data')
  // The server refuses to run as root.
  const account = process.getuid?.() === 0 ? { uid: idOfNobody('-u'), gid: idOfNobody('-g') } : undefined
  if (account) chownSync(folder, account.uid, account.gid)
  const run = (program: string, args: string[]) =>
    execFileSync(join(programs, program), ['-D', data, ...args], { ...account, cwd: folder, stdio: 'pipe' })

  run('initdb', ['--username=postgres', '--auth=trust', '--encoding=UTF8', '--no-locale', '--no-sync'])
  const settings = `-k ${folder} -c listen_addresses= -c fsync=${isDurable ? 'on' : 'off'} -c wal_level=logical -c max_connections=300`
  const resume = () => run('pg_ctl', ['start', '--wait', '--log', join(folder, 'log'), '-o', settings])
  const halt = () => run('pg_ctl', ['stop', '--wait', '--mode=immediate'])
  resume()
  return {
    folder,
    halt,
    resume,
    stop: () => {
      halt()
      rmSync(folder, { recursive: true, force: true })
    },
  }
}

const idOfNobody = (kind: '-u' | '-g') => Number(execFileSync('id', [kind, 'nobody'], { encoding: 'utf8' }))
