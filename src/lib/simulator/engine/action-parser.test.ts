/*
 * Runs whole effect texts through `parseCardEffects` and compares the outcome with the fields that
 * matter for each wording. The effect text doubles as the name of the test.
 */
import { expect, test } from 'vitest'
import { parseCardEffects } from './action-parser'

test.each([
  ['[On Play] Draw 2 cards.', { timing: 'OnPlay', actions: [{ kind: 'drawCards', n: 2 }] }],
  [
    '[Activate: Main] [Once Per Turn] You may trash this Character: Draw 1 card.',
    { timing: 'ActivateMain', oncePerTurn: true, cost: { trashSelf: true }, actions: [{ n: 1 }] },
  ],
  [
    '[On Play] If your Leader has the {Navy} type, draw 2 cards and trash 1 card from your hand.',
    { conditionRaw: 'your Leader has the {Navy} type', cost: { trashFromHand: 1 }, actions: [{ n: 2 }] },
  ],
  [
    "[On Play] K.O. up to 1 of your opponent's Characters with 3000 power or less.",
    { actions: [{ kind: 'ko', target: { kind: 'opponentCharacters', filter: { powerLte: 3000 } } }] },
  ],
  [
    '[On Play] Look at 5 cards from the top of your deck; reveal up to 1 {Animal} type card and add it to your hand. Then, place the rest at the bottom of your deck in any order.',
    { actions: [{ kind: 'search', n: 5 }, { kind: 'revealAndAddToHand' }, { kind: 'scry' }] },
  ],
  [
    '[Counter] Up to 1 of your Leader or Character cards gains +2000 power during this battle.',
    { actions: [{ kind: 'addPowerThisTurn', target: { kind: 'yourLeader' }, window: 'thisBattle' }] },
  ],
])('%s', (effect, parsed) => {
  // `toMatchObject` ignores fields that a row leaves out, but arrays must have the same length.
  // Each text must therefore yield exactly one effect, and as many actions as its row lists: the
  // "Look at 5 cards" text splits at ";" and at ". Then," into three.
  expect(parseCardEffects({ effect })).toMatchObject([parsed])
})
