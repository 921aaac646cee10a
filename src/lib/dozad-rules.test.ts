import { expect, test } from 'vitest'
import {
  applyMode,
  type LegalityResult,
  ok,
  validateAttachDON,
  validateCharacterPlay,
  validateLifeAction,
  validatePayCost,
  validateStagePlay,
  validateTurnOwner,
} from './dozad-rules'

test.each([
  validateTurnOwner('enemy', 'enemy'),
  validateCharacterPlay(4),
  validateStagePlay(0),
  validateAttachDON(2, 2),
  validatePayCost(0, 0),
  validatePayCost(0, -1),
  validatePayCost(3, 3),
  validateLifeAction(1, -1),
])('a legal action is allowed without a warning (%#)', (result) => {
  expect(result).toEqual({ allowed: true, severity: 'info', reason: 'Allowed', code: 'OK' })
})

test.each([
  [validateTurnOwner('player', 'enemy'), 'NOT_YOUR_TURN', 'It is not your turn.'],
  [validateTurnOwner('enemy', 'player'), 'NOT_YOUR_TURN', "It is not the enemy's turn."],
  [validateCharacterPlay(5), 'CHARACTER_FULL', 'Character area is full (max 5).'],
  [validateStagePlay(1), 'STAGE_FULL', 'Stage area already has a card (max 1).'],
  [validateAttachDON(0), 'INSUFFICIENT_DON_ACTIVE', 'Need 1 active DON!! (have 0).'],
  [validatePayCost(2, 3), 'INSUFFICIENT_DON', 'Need 3 active DON!! to pay this cost (have 2).'],
])('a refusal says why and can be overridden (%#)', (result, code, reason) => {
  expect(result).toEqual({ allowed: false, severity: 'block', reason, code, canOverride: true })
})

test('the mode decides how a refusal is enforced', () => {
  const refusal = validateTurnOwner('player', 'enemy')
  expect(applyMode(refusal, 'sandbox')).toEqual({ ...refusal, allowed: true, severity: 'warning' })
  expect(applyMode(refusal, 'assisted')).toEqual(refusal)
  expect(applyMode(refusal, 'strict')).toEqual({ ...refusal, canOverride: false })
  expect(applyMode(validateLifeAction(0, -1), 'assisted')).toMatchObject({
    allowed: false,
    canOverride: false,
  })
})

test('no mode touches what is allowed', () => {
  const caution: LegalityResult = { ...ok('DECK_PARTIAL', 'Only 1 of 2 cards.'), severity: 'warning' }
  for (const mode of ['sandbox', 'assisted', 'strict'] as const) {
    expect(applyMode(caution, mode)).toEqual(caution)
  }
})
