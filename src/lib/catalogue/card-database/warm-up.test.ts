import { QueryClient } from '@tanstack/react-query'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'

const asked = vi.hoisted(() => vi.fn(async (_what: string) => {}))

vi.mock('./warm-up-reads', () => ({
  SET_LISTS: new Map(['first', 'second', 'third'].map((job) => [job, () => asked(job)])),
  FIRST_PAGES: { lorcana: (_cache: unknown, id: string) => asked(id) },
}))

const cache = new QueryClient()
const askedFor = () => asked.mock.calls.flat()
let warmUp: typeof import('./warm-up')

async function settle() {
  await vi.runAllTimersAsync()
  await vi.dynamicImportSettled()
}

beforeEach(async () => {
  vi.resetModules()
  asked.mockClear()
  warmUp = await import('./warm-up')
  vi.useFakeTimers()
  vi.stubGlobal('window', {})
  vi.stubGlobal('navigator', {})
  vi.stubGlobal('document', { hidden: false })
})

afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('prefetching set lists stops while the page is hidden, and later fetches only the rest', async () => {
  asked.mockImplementationOnce(async () => void vi.stubGlobal('document', { hidden: true }))
  warmUp.schedulePrefetchAllSetLists(cache)
  await settle()
  expect(askedFor()).toEqual(['first'])

  vi.stubGlobal('document', { hidden: false })
  warmUp.schedulePrefetchAllSetLists(cache)
  await settle()
  expect(askedFor()).toEqual(['first', 'second', 'third'])
})

test('at most three sets of a game are prefetched', async () => {
  for (const ids of [['A'], ['A', 'B', 'C', 'D'], ['E']]) {
    warmUp.schedulePrefetchGameNewestSets(cache, 'lorcana', ids)
    await settle()
  }
  expect(askedFor()).toEqual(['A', 'B', 'C'])
})

test.each([{ saveData: true }, { effectiveType: '2g' }])(
  'nothing is prefetched on the connection %o',
  async (connection) => {
    vi.stubGlobal('navigator', { connection })
    warmUp.schedulePrefetchAllSetLists(cache)
    warmUp.schedulePrefetchGameNewestSets(cache, 'lorcana', ['A'])
    await settle()
    expect(askedFor()).toEqual([])
  },
)
