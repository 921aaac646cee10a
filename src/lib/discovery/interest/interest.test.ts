import { beforeEach, expect, test, vi } from 'vitest'
import { shouldThrottle } from './interest-signals'
import { recordViewed } from './recently-viewed'

const storage = new Map<string, string>()
vi.stubGlobal('localStorage', {
  getItem: (key: string) => storage.get(key) ?? null,
  setItem: (key: string, value: string) => storage.set(key, value),
})
vi.stubGlobal('window', new EventTarget())
beforeEach(() => storage.clear())

const SECOND = 1000

test('the same signal is sent at most once a minute, without delaying others', () => {
  const answers = [
    ['view_listing:a', 0],
    ['view_listing:b', 1],
    ['view_listing:a', 59],
    ['view_listing:a', 60],
  ] as const
  expect(answers.map(([key, time]) => shouldThrottle(key, time * SECOND))).toEqual([
    false,
    false,
    true,
    false,
  ])
  shouldThrottle('view_listing:c', 241.5 * SECOND)
  expect(JSON.parse(storage.get('hv.signal_rl')!)).toEqual({
    'view_listing:a': 60_000,
    'view_listing:c': 241_500,
  })
})

test('corrupt storage never suppresses a signal', () => {
  storage.set('hv.signal_rl', 'not JSON')
  expect([shouldThrottle('k', 0), shouldThrottle('k', 1)]).toEqual([false, false])
  expect(storage.get('hv.signal_rl')).toBe('not JSON')
})

test.each([
  ['the newest 12', [...'abcdefghijkl'], 'x', [...'xabcdefghijk']],
  ['each once', ['a', 'b', 'c'], 'c', ['c', 'a', 'b']],
  ['a stored value that is not a list is replaced', { a: 1 }, 'a', ['a']],
])('recently viewed: %s', (_rule, before, id, after) => {
  storage.set('hv.recently_viewed', JSON.stringify(before))
  recordViewed(id)
  expect(JSON.parse(storage.get('hv.recently_viewed')!)).toEqual(after)
})
