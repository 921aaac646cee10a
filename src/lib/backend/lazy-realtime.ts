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

/** Channels with the Supabase client's API. The realtime library is loaded with the first subscription. */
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
  // Open channels need the new token: RLS decides which events they receive.
  auth.onAuthStateChange((_event, session) => void client.setAuth(session?.access_token))
  return client
}

/** Collects its listeners, and subscribes once the library is loaded. */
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
   * Calls `readAgain` after each join, and after each failure to load the library. It isn't called if the
   * backend refuses a join, for example because the client has too many channels.
   */
  subscribe(readAgain?: () => void) {
    this.#join(readAgain).catch((error) => {
      console.warn(`The channel ${this.#topic} could not be joined`, error)
      readAgain?.()
      // Once loaded, the library rejoins lost channels by itself.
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
    // Without `wait`, the channel may count as joined before it receives events.
    const channel = client.channel(this.#topic, { config: { postgres_changes_options: { wait: true } } })
    for (const [changes, onChange] of this.#listeners) channel.on('postgres_changes', changes, onChange)
    channel.subscribe((status) => status === 'SUBSCRIBED' && readAgain?.())
    this.#joined = { client, channel }
  }
}
