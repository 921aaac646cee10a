import { setTimeout as sleep } from 'node:timers/promises'
import pg from 'pg'

interface Listener {
  hear: (payload: string) => void
  catchUp: () => void
}

const RETRY_INTERVAL = 500
// How long to wait for a previous backend that is just ending.
const LOCK_TIMEOUT = '5s'

/**
 * The one connection that no request uses. It owns the lock that keeps a second backend away, and receives
 * the notifications. When it is lost, this class reconnects by itself.
 */
export class ServerSession {
  readonly #config: pg.ClientConfig
  readonly #listeners = new Map<string, Listener>()
  #client: pg.Client | undefined
  #hasEnded = false

  private constructor(config: pg.ClientConfig) {
    this.#config = config
  }

  static async open(config: pg.ClientConfig): Promise<ServerSession> {
    const session = new ServerSession(config)
    await session.#connect()
    return session
  }

  /** Whether this backend is connected, and so has the lock on the database. */
  get isOpen(): boolean {
    return this.#client !== undefined
  }

  async listen(channel: string, hear: Listener['hear'], catchUp: Listener['catchUp']) {
    this.#listeners.set(channel, { hear, catchUp })
    await this.#client?.query(`listen ${channel}`)
    return async () => {
      this.#listeners.delete(channel)
      await this.#client?.query(`unlisten ${channel}`)
    }
  }

  async check() {
    if (!this.#client) throw new Error('The connection to Postgres is lost.')
    await this.#client.query('select 1')
  }

  async end() {
    this.#hasEnded = true
    await this.#client?.end()
  }

  async #connect() {
    const client = new pg.Client(this.#config)
    // An "error" event without a listener would end the process. Lost connections are handled on the "end"
    // event.
    client.on('error', () => {})
    client.on('notification', ({ channel, payload = '' }) => this.#listeners.get(channel)?.hear(payload))
    await client.connect()
    try {
      await client.query(
        `set lock_timeout = '${LOCK_TIMEOUT}'; select pg_advisory_lock(hashtext('holvane backend'))`,
      )
      for (const channel of this.#listeners.keys()) await client.query(`listen ${channel}`)
    } catch (error) {
      await client.end()
      const isTaken = (error as pg.DatabaseError).code === '55P03'
      throw isTaken ? new Error('Another backend uses this database.') : error
    }
    client.once('end', () => this.#resume())
    this.#client = client
  }

  async #resume() {
    this.#client = undefined
    let problem = ''
    while (!this.#hasEnded && !this.#client) {
      await this.#connect().catch((error: Error) => {
        if (error.message !== problem) console.error(`[database] Postgres is out of reach: ${error.message}`)
        problem = error.message
        return sleep(RETRY_INTERVAL)
      })
    }
    if (this.#hasEnded) return
    console.log('[database] The connection to Postgres is back.')
    for (const { catchUp } of this.#listeners.values()) catchUp()
  }
}
