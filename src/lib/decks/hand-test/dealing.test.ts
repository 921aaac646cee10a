/*
 * Follows test hands from the shuffle to the saved result: dealing, tallying, regrading once cards
 * are known, and recording an auto test for a deck. Random numbers are either scripted or can't
 * affect the outcome, so the results are fixed. The tests that need browser storage stub it first,
 * before anything is saved or read.
 */
import { expect, test } from 'vitest'
import { shuffle } from '@/lib/base/shuffle'
import type { NormalizedCard } from '@/lib/dozad-cards'
import { stubBrowserStorage } from '../../../../tests/browser-storage.ts'
import { saveDeck } from '../store/holvane-decks'
import { card, ZORO } from '../test-data/cards'
import { autoTest, EMPTY_TALLY, keepDealtCards, recordVerdict, regradeHands, tallyHands } from './dealing'
import { cardsToShuffle, withKnownCards } from './list-checks'
import { LAST_KEY, NO_INPUT, readRememberedInput } from './remembered-input'
import { loadTesting, recordAutoTest } from './testing-history'

const found = (one: NormalizedCard) => ({
  rawName: '',
  code: '',
  status: 'matched' as const,
  card: one,
  candidates: [one],
})

test('every order of a shuffle is equally likely', () => {
  // Three first numbers, one for each third of the range, times two second numbers, one for each
  // half, make 6 runs. Three cards have 3 × 2 × 1 = 6 orders, so an unbiased shuffle must give a
  // different one each time.
  const runs = [0.1, 0.5, 0.9].flatMap((first) => [
    [first, 0.1],
    [first, 0.9],
  ])
  const orders = runs.map((run) => shuffle(['a', 'b', 'c'], { random: () => run.shift()! }).join(''))
  expect(new Set(orders).size).toBe(6)
})

test('a streak ends with any hand that is not strong', () => {
  const tones = ['great', 'great', 'great', 'good', 'great'] as const
  // The streak grows to 3, drops to 0 at "good" and ends at 1, while the best stays 3. The second
  // hand is a mulligan and still counts towards the streak.
  const tally = tones.reduce((sum, tone, index) => recordVerdict(sum, tone, index === 1), EMPTY_TALLY)
  expect(tally).toMatchObject({
    hands: 5,
    mulligans: 1,
    strongStreak: 1,
    bestStreak: 3,
    buckets: { strong: 4, playable: 1 },
  })
})

// "constructor" has no lookup of its own, but a plain property read would find the one that every
// object inherits.
test('a One Piece Leader is not shuffled in, and a card may be called "constructor"', () => {
  const names = ['OP01-001', 'OP02-001', 'constructor']
  const lookups = { 'OP01-001': found(ZORO), 'OP02-001': found(card('OP02-001')) }
  expect(cardsToShuffle('onepiece', names, lookups)).toEqual(names.slice(1))
  // Without lookups, the Leader is recognised by the code passed as the last argument.
  expect(cardsToShuffle('onepiece', names, {}, 'OP01-001')).toEqual(names.slice(1))
  expect(cardsToShuffle('generic', names, lookups)).toEqual(names)
})

test('a hand dealt before the card lookup has finished is graded again, without the Leader', () => {
  // Six cards, so that five are left for a full hand when the Leader is taken out.
  const cards = ['OP01-001', 'OP02-001', 'OP02-002', 'OP02-003', 'OP02-004', 'OP02-005']
  const early = { tone: 'bad' as const, isMulligan: true, unknownDeck: { cards, tcg: 'onepiece', tags: {} } }
  const lookups = Object.fromEntries(
    cards.map((code) => [code, found(code === 'OP01-001' ? ZORO : card(code, { counter: 2000 }))]),
  )
  const session = regradeHands([early], (deck) => withKnownCards(deck, lookups))
  // The tally is rebuilt from the session, so the old "brick" verdict disappears instead of being
  // counted beside the new one. The mulligan mark is kept.
  expect(tallyHands(session)).toMatchObject({ hands: 1, mulligans: 1, buckets: { strong: 1, brick: 0 } })
  // With no cards known, the hand stays as it was and keeps its deck for a later try.
  expect(regradeHands([early], (deck) => withKnownCards(deck, {}))).toEqual([early])
})

test.each([
  ['in the hand', { hand: ['a', 'Leader'], remaining: ['b', 'c'] }],
  ['in the deck', { hand: ['a', 'b'], remaining: ['Leader', 'c'] }],
])('a Leader found %s is removed, and the hand keeps its size', (_, dealt) => {
  // In the first case "b" moves up from the top of the deck to fill the gap.
  const kept = keepDealtCards(dealt, (cards) => cards.filter((name) => name !== 'Leader'))
  expect(kept).toEqual({ hand: ['a', 'b'], remaining: ['c'] })
})

test('an auto test is recorded for the loaded deck, but only if its own list was tested', () => {
  stubBrowserStorage()
  // The deck has exactly as many cards as an opening hand, so each of the 10 runs deals the same
  // five and `Math.random` can't change the score.
  const input = { deckList: 'A\nB\nC\nD\nconstructor', tcg: 'generic', tags: {} }
  // Both decks hold the same list, so only the id can tell which one was tested.
  for (const id of ['copy', 'loaded']) saveDeck({ id, name: id, tcg: 'generic', list: input.deckList })
  const result = autoTest({ ...input, cards: input.deckList.split('\n') }, 10, Math.random)

  recordAutoTest(result, { ...input, deckList: '5 A' }, 'loaded')
  expect(loadTesting('loaded')).toBeNull()
  recordAutoTest(result, input, 'loaded')
  expect(loadTesting('loaded')).toMatchObject({ avgScore: 50, strongPct: 0, brickPct: 1 })
  expect(loadTesting('copy')).toBeNull()
})

// A bare JSON string is taken as the deck list. In an object, a field of the wrong type is dropped
// while the others are kept, and unusable text gives the defaults.
test.each([
  ['"4 Nami"', { deckList: '4 Nami' }],
  ['{"tcg":"mtg","deckList":7}', { tcg: 'mtg' }],
  ['null', {}],
  ['{', {}],
])('the remembered input %s', (stored, input) => {
  stubBrowserStorage().items.set(LAST_KEY, stored)
  expect(readRememberedInput()).toEqual({ ...NO_INPUT, ...input })
})
