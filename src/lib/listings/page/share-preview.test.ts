/*
 * Checks that a sold listing whose sale can't be read in time is previewed as the marketplace, not
 * with its asking price.
 */
import { afterAll, expect, test, vi } from 'vitest'
import { loadListingShare } from './share-preview'

afterAll(() => {
  vi.unstubAllGlobals()
  vi.unstubAllEnvs()
  vi.restoreAllMocks()
})

test('the preview of a sold listing stops waiting for its sale after a timeout', async () => {
  vi.stubEnv('VITE_SUPABASE_URL', 'http://backend.test')
  vi.stubEnv('VITE_SUPABASE_PUBLISHABLE_KEY', 'key')
  // The timeout has already passed when loading starts, so the test needn't wait.
  vi.spyOn(AbortSignal, 'timeout').mockReturnValue(AbortSignal.abort())
  // The listing is answered regardless of the signal, whereas other requests, here the one for the
  // sale, fail with its reason.
  vi.stubGlobal('fetch', (address: string, { signal }: RequestInit) => {
    if (String(address).includes('/listings?'))
      return Promise.resolve(Response.json([{ id: '1', status: 'sold', title: 'Pikachu', price: 5 }]))
    return new Promise((_, reject) => signal && reject(signal.reason))
  })
  expect((await loadListingShare('1')).title).toBe('Holvane Marketplace Listing')
})
