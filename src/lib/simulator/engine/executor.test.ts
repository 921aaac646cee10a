/*
 * Feeds the engine random action lists and a few fixed ones, and checks the board, results and log
 * that come back. All tests start from one small board whose cards have a single letter as both
 * uid and name. The random test checks rules that must hold after any list, while the fixed ones
 * pin down log lines and halting.
 */
import * as fc from 'fast-check'
import { freeze } from 'immer'
import { expect, test } from 'vitest'
import { type Board, cardsIn, emptyBoard, ZONES } from './board'
import { type EngineAction, resolveActions } from './executor'

const cards = (names: string) => [...names].map((name) => ({ uid: name, name, rested: false }))

/**
 * Deeply frozen, so an operation that writes to its input throws instead of leaking changes into
 * the next run.
 */
const BOARD: Board = freeze(
  {
    ...emptyBoard(),
    leader: cards('L')[0]!,
    character: cards('cd'),
    stage: cards('s'),
    hand: cards('hi'),
    deck: cards('xyz'),
    life: cards('l'),
    trash: cards('t'),
    dons: [
      { id: '1', state: 'active' },
      { id: '2', state: 'rested' },
      { id: '3', state: 'attached', attachedToCardUid: 'c', attachedToZone: 'character' },
    ],
  },
  true,
)

const uidsOf = (board: Board, zones = ZONES) =>
  zones.flatMap((zone) => cardsIn(board, zone)).map(({ uid }) => uid)

/**
 * 'nobody' matches no card, so the lists also contain actions that must fail.
 */
const uid = fc.constantFrom(...uidsOf(BOARD), 'nobody')
const kind = <const Kind extends string>(...kinds: Kind[]) => fc.constantFrom<Kind>(...kinds)
/**
 * Covers a negative count, zero, and more cards than the deck of three holds.
 */
const n = fc.integer({ min: -1, max: 9 })

const anyAction: fc.Arbitrary<EngineAction> = fc.oneof(
  fc.record({ kind: kind('draw', 'addDon', 'search', 'mill'), n }),
  fc.record({ kind: kind('gainLife', 'loseLife'), n }),
  fc.record({ kind: kind('discard', 'trash'), uids: fc.array(uid, { maxLength: 3 }) }),
  fc.record({ kind: kind('ko', 'rest', 'active', 'returnToHand'), uid }),
  fc.record({ kind: kind('play'), uid, to: fc.constantFrom(...ZONES) }),
  fc.record({ kind: kind('playFromZone'), uid, from: kind('deck', 'trash', 'hand') }),
  fc.record({ kind: kind('returnToDeck'), uid, bottom: fc.boolean() }),
  fc.record({ kind: kind('attachDon'), uid, zone: kind('leader', 'character'), count: n }),
  fc.record({ kind: kind('detachDon'), uid, all: fc.boolean(), asRested: fc.boolean() }),
  fc.record({ kind: kind('restDon', 'activeDon'), donId: kind('1', '2', '3', '4') }),
  fc.record({ kind: kind('grantKeyword'), uid, keyword: kind('Rush') }),
)

test('any list of actions keeps every card once, and no DON!! stays on a card off the field', () => {
  fc.assert(
    fc.property(fc.array(anyAction, { maxLength: 30, size: 'max' }), (actions) => {
      const { board } = resolveActions(BOARD, actions)
      // Sorting ignores zone and order, so this fails only if a card is lost, duplicated or
      // replaced.
      expect(uidsOf(board).sort()).toEqual(uidsOf(BOARD).sort())
      const ids = board.dons.map(({ id }) => id)
      const addsDon = actions.some((action) => action.kind === 'addDon')
      // New DON!! must go after the three existing ones. Without an addDon action, the pool must
      // keep exactly its ids and order.
      expect(addsDon ? ids.slice(0, 3) : ids).toEqual(['1', '2', '3'])
      expect(ids.length).toBeLessThanOrEqual(10)
      const holders = board.dons.flatMap((don) => don.attachedToCardUid ?? [])
      expect(uidsOf(board, ['leader', 'character'])).toEqual(expect.arrayContaining(holders))
    }),
    { numRuns: 300 },
  )
})

// In the fourth row, h is in the hand and passes validation. The rejection comes later, from
// playing onto an occupied Leader zone.
test.each<[EngineAction, string]>([
  [{ kind: 'draw', n: 1 }, '[engine] draw'],
  [{ kind: 'mill', n: 0 }, '[engine] mill → noop'],
  [{ kind: 'ko', uid: 'h' }, '[engine] ko → invalid_target: card h not on field'],
  [{ kind: 'play', uid: 'h', to: 'leader' }, '[engine] play → prereq_failed: leader_occupied'],
  [{ kind: 'restDon', donId: '9' }, '[engine] restDon → invalid_target: don 9 not in pool'],
])('%j is logged as "%s"', (action, line) => {
  expect(resolveActions(BOARD, [action]).log).toEqual([line])
})

test('a failure can halt the actions after it', () => {
  const actions: EngineAction[] = [
    { kind: 'discard', uids: ['x'] },
    { kind: 'draw', n: 1 },
  ]
  const { board, ok, log } = resolveActions(BOARD, actions, { haltOnFailure: true })
  // x is in the deck, not the hand, so the discard fails. The draw would succeed but is skipped,
  // which leaves the very same board object.
  expect(board).toBe(BOARD)
  expect([ok, log[1]]).toEqual([false, '[engine] draw → noop: aborted'])
})
