/*
 * Checks the log and its percentage helper against a fake `localStorage` kept in a Map, which lets
 * the tests plant damaged text and inspect the raw value. Each test starts with an empty Map and a
 * fresh stub, so neither entries nor a mocked `setItem` carry over.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import {
  type AttackDecisionEntry,
  clearAttackDecisions,
  getAttackDecisions,
  pctOf,
  pushAttackDecisions,
} from '@/lib/simulator/attack-log/attack-decision-log'

const KEY = 'dozad:attack-decision-log:v1'
const stored = new Map<string, string>()

const entry = (turn: number) => ({ turn }) as AttackDecisionEntry
const turns = () => getAttackDecisions().map(({ turn }) => turn)

beforeEach(() => {
  stored.clear()
  vi.stubGlobal('window', {
    localStorage: {
      getItem: (key: string) => stored.get(key) ?? null,
      setItem: (key: string, value: string) => stored.set(key, value),
      removeItem: (key: string) => stored.delete(key),
    },
  })
})
afterEach(() => vi.unstubAllGlobals())

test('the newest 4000 entries are kept, oldest first', () => {
  // Turns 0 to 3998 go in first, then three more. Of these 4002 entries the oldest two, turns 0
  // and 1, must go.
  pushAttackDecisions(...Array.from({ length: 3999 }, (_, turn) => entry(turn)))
  pushAttackDecisions(entry(3999), entry(4000), entry(4001))
  expect(turns()).toHaveLength(4000)
  expect(turns().at(0)).toBe(2)
  expect(turns().at(-1)).toBe(4001)

  clearAttackDecisions()
  expect(turns()).toEqual([])
})

// The first text is not valid JSON. The second parses, but is not an array.
test.each(['{"turn":', '{"turn":1}'])(
  'a damaged log (%s) reads as empty until something is written',
  (damaged) => {
    stored.set(KEY, damaged)
    expect(turns()).toEqual([])

    // A push without entries writes nothing, so the damaged text stays as it is.
    pushAttackDecisions()
    expect(stored.get(KEY)).toBe(damaged)

    pushAttackDecisions(entry(7))
    expect(turns()).toEqual([7])
  },
)

test('a write that fails leaves the log as it was', () => {
  pushAttackDecisions(entry(1))
  vi.spyOn(window.localStorage, 'setItem').mockImplementation(() => {
    throw new Error('QuotaExceededError')
  })
  pushAttackDecisions(entry(2))
  expect(turns()).toEqual([1])
})

test('the server has no log', () => {
  vi.unstubAllGlobals()
  pushAttackDecisions(entry(1))
  clearAttackDecisions()
  expect(turns()).toEqual([])
})

// 201 of 400 is 50.25 %, a tie that must round up. A `denom` of 0 gives 0 instead of a division by
// zero.
test.each([
  [5, 0, 0],
  [1, 3, 33.3],
  [1, 8, 12.5],
  [201, 400, 50.3],
  [3, 3, 100],
])('%i of %i is %d %%', (num, denom, percent) => {
  expect(pctOf(num, denom)).toBe(percent)
})
