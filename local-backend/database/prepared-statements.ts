import { type PGlite, parse, protocol, type Results } from '@electric-sql/pglite'

const { serialize } = protocol
export const MAX_KEPT = 300
/** Comparisons that may find one row or nearly all. */
const BROAD = / (i?like|[<>]=?) /

/**
 * Whether a statement is worth preparing. The best index for a broad comparison depends on its values, and
 * only unnamed statements are planned for them. Supabase's roles plan all statements that way, which costs
 * more for a read by key than the read itself.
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

  /** To be called inside a transaction. Plans depend on the role, so each role has its own. */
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

  /** After an error, Postgres skips everything up to the closing "sync". */
  #send(messages: Uint8Array[]) {
    return this.#pg.execProtocolStream(Buffer.concat([...messages, serialize.sync()]), { syncToFs: false })
  }
}
