/*
 * Resolves a block against 5000 power by a Character of 5000, which is trashed on the tie without
 * a counter but stays at 6000 with a counter of 1000, when only the counter goes to the trash.
 */
import { expect, test } from 'vitest'
import { resolveBlock } from './battle'
import { type BoardCard, emptyBoard } from './board'

const card = (name: string): BoardCard => ({ uid: name, name, rested: false })
const getMeta = (name: string) => (name === 'blocker' ? { power: '5000' } : { counter: '1000' })

test.each([
  [[], ['blocker'], []],
  [['counter'], ['counter'], ['blocker']],
])('a 5000 blocker against 5000 with the counters %j', (counterUids, trashed, defenders) => {
  const board = { ...emptyBoard(), character: [card('blocker')], hand: [card('counter')] }
  const result = resolveBlock({ board, blockerUid: 'blocker', counterUids, attackerPower: 5000, getMeta })
  expect(result.board.trash.map(({ uid }) => uid)).toEqual(trashed)
  expect(result.board.character.map(({ uid }) => uid)).toEqual(defenders)
})
