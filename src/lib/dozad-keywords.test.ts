import { expect, test } from 'vitest'
import { calculateEffectivePower, detectKeywords } from './dozad-keywords'

test.each([
  ['[ RUSH ]', ['Rush']],
  ['[Rush: Character] [Rush]', ['RushCharacter']],
  ['Rush : Character', []],
  ['[on k. o.] It is banished.', ['OnKO']],
  ['[Activate: Main] This cannot be blocked.', ['Unblockable', 'ActivateMain']],
  ['[Main] Double\nAttack', ['DoubleAttack', 'MainEvent']],
])('the keywords of %j are %j', (effect, tags) => {
  expect([...detectKeywords({ effect })]).toEqual(tags)
})

test.each([
  [{ power: '6000' }, false, 7000],
  [{ power: 0 }, true, 6000],
  [{ power: 0 }, false, 1000],
  [{}, false, 0],
])('%j with one DON!! (a Leader: %s) has %i power', (meta, leaderFallback, effective) => {
  const dons = [{ attachedToCardUid: 'a' }, { attachedToCardUid: 'b' }]
  const power = calculateEffectivePower({ uid: 'a', name: 'a' }, dons, () => meta, { leaderFallback })
  expect(power.effective).toBe(effective)
})
