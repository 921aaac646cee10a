import { type PGlite, parse, protocol, type Results } from '@electric-sql/pglite'

const { serialize } = protocol
export const MAX_KEPT = 300
/** Matches comparisons that may find a single row or nearly all. */
const BROAD = / (i?like|[<>]=?) /

/**
 * Whether a statement is worth preparing. The best plan for a broad comparison depends on its values, which
 * Postgres may ignore in prepared statements. For a read by key, planning costs more than the read itself.
 */
export const isWorthKeeping = (sql: string) => !BROAD.test(sql)

/**
 * Runs statements, and prepares those that are worth it. A short read takes less than half the time this way,
 * since parsing and planning it costs more than running it.
 */
export class PreparedStatements {
  readonly #pg: PGlite
  readonly #names = new Map<string, string>()
  #made = 0

  constructor(pg: PGlite) {
    this.#pg = pg
  }

  /** Runs a statement in the current transaction. Plans depend on the role, so each role has its own. */
  async run<Row>(role: string, sql: string, values: (string | null)[]): Promise<Results<Row>> {
    const key = `${role}:${sql}`
    const isKept = isWorthKeeping(sql)
    const statement = isKept ? (this.#names.get(key) ?? (await this.#prepare(key, sql))) : ''
    const messages = await this.#send([
      ...(isKept ? [] : [serialize.parse({ text: sql })]),
      serialize.bind({ statement, values }),
      serialize.describe({ type: 'P' }),
      serialize.execute({}),
    ])
    return parse.parseResults(messages, this.#pg.parsers)[0] as Results<Row>
  }

  async #prepare(key: string, text: string): Promise<string> {
    const name = `s${this.#made++}`
    await this.#send([serialize.parse({ name, text })])
    this.#names.set(key, name)
    if (this.#names.size > MAX_KEPT) {
      const [oldestKey, oldest] = this.#names.entries().next().value!
      this.#names.delete(oldestKey)
      await this.#send([serialize.close({ type: 'S', name: oldest })])
    }
    return name
  }

  /** Sends messages and a closing "sync". After an error, Postgres skips all messages before the "sync". */
  #send(messages: Uint8Array[]) {
    return this.#pg.execProtocolStream(Buffer.concat([...messages, serialize.sync()]), { syncToFs: false })
  }
}
