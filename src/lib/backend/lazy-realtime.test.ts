import type { GoTrueClient } from '@supabase/auth-js'
import { expect, test, vi } from 'vitest'
import { createLazyRealtime } from './lazy-realtime'

const backend = vi.hoisted(() => ({ subscribe: vi.fn<(onStatus: (status: string) => void) => void>() }))
vi.mock('@supabase/realtime-js', () => ({
  RealtimeClient: class {
    setAuth = async () => {}
    channel = () => backend
  },
}))

test('data is refetched once a channel has joined, but not when joining fails', async () => {
  const auth = { onAuthStateChange: () => {} } as unknown as GoTrueClient
  const realtime = createLazyRealtime('http://backend', { key: '', auth, accessToken: async () => '' })
  const readAgain = vi.fn()
  realtime.channel('chat').subscribe(readAgain)
  await vi.waitFor(() => expect(backend.subscribe).toHaveBeenCalled())
  const report = backend.subscribe.mock.calls[0]![0]
  for (const status of ['TIMED_OUT', 'CHANNEL_ERROR', 'CLOSED']) report(status)
  expect(readAgain).not.toHaveBeenCalled()
  report('SUBSCRIBED')
  expect(readAgain).toHaveBeenCalledTimes(1)
})
