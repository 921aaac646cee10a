import type { GoTrueClient } from '@supabase/auth-js'
import type {
  RealtimeChannel,
  RealtimeClient,
  RealtimePostgresChangesFilter,
  RealtimePostgresChangesPayload,
} from '@supabase/realtime-js'

type Credentials = { key: string; auth: GoTrueClient; accessToken: () => Promise<string> }
type Changes = RealtimePostgresChangesFilter<'*' | 'INSERT' | 'UPDATE' | 'DELETE'>
type OnChange = (change: RealtimePostgresChangesPayload<Record<string, unknown>>) => void

const REST_MS = 10_000

/** Channels, called as in the backend's own client; its library is fetched with the first subscription. */
export function createLazyRealtime(url: string, credentials: Credentials) {
  let client: Promise<RealtimeClient> | undefined
  const loadClient = () => {
    client ??= createClient(url, credentials).catch((error) => {
      client = undefined
      throw error
    })
    return client
  }
  return {
    channel: (topic: string) => new LazyChannel(topic, loadClient),
    removeChannel: (channel: LazyChannel) => channel.remove(),
  }
}

async function createClient(url: string, { key, auth, accessToken }: Credentials) {
  const { RealtimeClient } = await import('@supabase/realtime-js')
  const client = new RealtimeClient(url.replace(/^http/, 'ws'), { accessToken, params: { apikey: key } })
  // An open channel follows the session: the row rules decide what it hears.
  auth.onAuthStateChange((_event, session) => void client.setAuth(session?.access_token))
  return client
}

/** Notes what is asked for, and asks once the library is there. */
class LazyChannel {
  readonly #topic: string
  readonly #loadClient: () => Promise<RealtimeClient>
  readonly #listeners: [Changes, OnChange][] = []
  #joined: { client: RealtimeClient; channel: RealtimeChannel } | undefined
  #isRemoved = false

  constructor(topic: string, loadClient: () => Promise<RealtimeClient>) {
    this.#topic = topic
    this.#loadClient = loadClient
  }

  on(_kind: 'postgres_changes', changes: Changes, onChange: OnChange) {
    this.#listeners.push([changes, onChange])
    return this
  }

  /**
   * Calls `readAgain` whenever it has joined, and at each try without the library. Not while the backend lets nobody
   * join: it is busy enough.
   */
  subscribe(readAgain?: () => void) {
    this.#join(readAgain).catch((error) => {
      console.warn(`The channel ${this.#topic} could not be joined`, error)
      readAgain?.()
      // The library joins a lost channel again by itself, once it is there.
      setTimeout(() => this.#isRemoved || this.subscribe(readAgain), REST_MS)
    })
    return this
  }

  async remove() {
    this.#isRemoved = true
    await this.#joined?.client.removeChannel(this.#joined.channel)
  }

  async #join(readAgain?: () => void) {
    const client = await this.#loadClient()
    // Without this the first channel would join as a visitor.
    await client.setAuth()
    if (this.#isRemoved) return
    const channel = client.channel(this.#topic)
    for (const [changes, onChange] of this.#listeners) channel.on('postgres_changes', changes, onChange)
    channel.subscribe((status) => status === 'SUBSCRIBED' && readAgain?.())
    this.#joined = { client, channel }
  }
}
