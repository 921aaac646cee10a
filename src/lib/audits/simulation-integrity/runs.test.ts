import { beforeEach, expect, test, vi } from 'vitest'
import type { Run } from '@/lib/audits/frame/audit'
import { STARTER_LIBRARY } from '@/lib/decks/library/library-deck'
import { getCardsByCodes } from '@/lib/dozad-cards.functions'
import { lookupOf } from '@/lib/simulator/test-data/decks'
import { type PlayedCombat, playCombat } from './combat-integrity'
import { examineCards } from './examine-cards'

vi.mock('@/lib/dozad-cards.functions', () => ({ getCardsByCodes: vi.fn() }))
vi.mock('@/lib/one-piece-cards', () => ({
  // The Leader has no power, so every attack on it fails its check.
  resolveDeck: async (names: string[]) => ({
    lookups: Object.fromEntries(
      names.map((name) => {
        const card =
          name === 'OP01-001' ? { type: 'LEADER', power: null } : { type: 'CHARACTER', power: 5000 }
        return [name, lookupOf(name, { ...card, cost: 1, effect: null })]
      }),
    ),
  }),
}))

const lookUp = vi.mocked(getCardsByCodes)

beforeEach(() => {
  lookUp.mockReset().mockResolvedValue([])
})

const deckOf = (list: string) => ({ ...STARTER_LIBRARY[0]!, list, leader_code: null })
const select = (...lists: string[]) => lists.map((list) => ({ deck: deckOf(list), sourceLabel: 'My Decks' }))

const runOf = ({ signal } = new AbortController()): Run => ({
  signal,
  setProgress() {},
  pause: async () => {},
  elapsedMs: () => 0,
  reportOf: () => null,
})

test('a cancelled card audit counts only the cards and decks that it reached', async () => {
  const stop = new AbortController()
  const decks = select('4 OP01-016\n2 OP01-017', '3 OP02-001')
  const examined = await examineCards(decks, runOf(stop), () => stop.abort())
  expect(examined).toMatchObject({ decks: [decks[0]], totalRefs: 4, cards: [{ code: 'OP01-016' }] })
})

test('overlong card names are not looked up, and a failed lookup fails the run', async () => {
  const decks = select(`4 OP01-016\n1 ${'Long name '.repeat(5)}`)
  expect((await examineCards(decks, runOf(), () => null)).cards).toHaveLength(2)
  expect(lookUp).toHaveBeenCalledExactlyOnceWith({ data: { codes: ['OP01-016'] } })

  lookUp.mockRejectedValue(new Error('offline'))
  await expect(examineCards(decks, runOf(), () => null)).rejects.toThrow('offline')
})

test('a combat audit shows its failures after each chunk, and sums up only at its end', async () => {
  const deck = deckOf('1 OP01-001\n30 OP01-016')
  const plan = { label: 'Mirror', matchups: [{ player: deck, enemy: deck }], gamesEach: 12 }
  const shown: PlayedCombat[] = []
  const played = await playCombat(plan, runOf(), (soFar) => shown.push(soFar))
  expect(shown.map(({ meta, failures }) => [meta, failures.at(-1)?.gameIndex])).toEqual([
    [null, 9],
    [null, 11],
  ])
  expect(shown[0]!.summary.checks).toBeLessThan(played.summary.checks)
  expect(played.meta).toEqual({ label: 'Mirror', matchups: 1, games: 12 })
})
