/*
 * Runs effect texts through parsing, target choice and the engine, then checks what became of the
 * two sides. Each case builds fresh sides, so no state passes between them. The expected objects
 * list just the fields that matter, but an expected array must also have the right length, which
 * is how a removed or an extra card is noticed.
 */
import { expect, test } from 'vitest'
import { BLANK_CARD, type SimCard, type SimSide } from '@/lib/dozad-ai/sim-side'
import { engineExecuteOnPlayEffects } from './bridge'

const card = (uid: string, power = 3000): SimCard => ({ ...BLANK_CARD, uid, name: uid, power })

function sideOf(side: SimSide['side'], characters: SimCard[]): SimSide {
  const deck = [card(`top of ${side}`)]
  return { side, deck, hand: [], life: [], leader: null, characters, stages: [], activeDon: 0, totalDon: 0 }
}

/**
 * Plays a card with the effect. Its side has `ownCharacters` Characters, the other side has a small and a big
 * one.
 */
function play(effect: string, ownCharacters = 1) {
  const own = Array.from({ length: ownCharacters }, (_, place) => card(`own ${place + 1}`))
  const me = sideOf('player', own)
  const op = sideOf('enemy', [card('small'), card('big', 7000)])
  // The played card is a copy of "own 1" with an effect text. It shares that Character's uid, and
  // the engine finds cards by uid.
  const summary = engineExecuteOnPlayEffects({ card: { ...own[0]!, effect: `[On Play] ${effect}` }, me, op })
  return { me, op, summary }
}

const FROM_DECK = 'Play up to 1 Character card with a cost of 4 or less from your deck.'

test.each([
  [
    "K.O. up to 1 of your opponent's Characters with 5000 power or less.",
    { op: { characters: [{ uid: 'big' }] } },
  ],
  [
    "Rest up to 1 of your opponent's Characters.",
    { op: { characters: [{ rested: false }, { rested: true }] } },
  ],
  ["Return up to 1 Character to the owner's hand.", { me: { hand: [] }, op: { hand: [{ uid: 'big' }] } }],
  [
    "Return up to 1 of your Characters to the owner's hand.",
    { me: { characters: [], hand: [{ uid: 'own 1' }] } },
  ],
  [FROM_DECK, { me: { deck: [], characters: [{}, { uid: 'top of player', playedThisTurn: true }] } }],
])('%s', (effect, sides) => {
  expect(play(effect)).toMatchObject(sides)
})

// With five Characters there is no room, so the play is counted as unmappable and the card stays
// in the deck.
test('no sixth Character comes out of the deck', () => {
  expect(play(FROM_DECK, 5)).toMatchObject({ me: { deck: [{}] }, summary: { actionsUnmappable: 1 } })
})
