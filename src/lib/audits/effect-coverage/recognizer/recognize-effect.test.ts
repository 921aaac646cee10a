/*
 * Checks how effect texts are split into clauses and which pattern claims a clause. The matching
 * cases call `matchClause` directly, so they don't depend on the splitter. They follow the order
 * of the pattern table and also guard that order, since some clauses fit several patterns.
 */
import { expect, test } from 'vitest'
import { matchClause, splitClauses } from './recognize-effect'

// "[DON!! x1]" is not a timing label and therefore stays. The period after a capital keeps "K.O."
// whole, whereas the lower-case "k.o." ends a clause.
test.each([
  ['[On Play] [Once Per Turn]', []],
  ['[DON!! x1] [When Attacking] Draw 1 card; rest.\nThen', ['[DON!! x1] Draw 1 card', 'rest', 'Then']],
  ['[On K.O.] K.O. it. Or k.o. that', ['K.O. it', 'Or k.o', 'that']],
])('%j is split', (text, clauses) => {
  expect(splitClauses(text)).toEqual(clauses)
})

const CHARACTER = { cardType: 'character' }

// The first clause also fits `trashFromHand`, but `drawCards` comes earlier. In the K.O. case "5
// or less" already sets a bound, so the exact cost of 2 isn't read.
test.each([
  ['Withdraw two cards and trash 1 card from your hand', 'drawCards', { n: 2 }],
  ['Reveal a card from the top of your Life cards', 'revealLife', { n: 1 }],
  ['Add up to 2 cards from the top of your Life cards to your hand', 'lifeToHand', { n: 2 }],
  ['Add 1 card from the top of your deck to your Life', 'deckToLife', { n: 1 }],
  ['Add 2 to your Life', 'addLife', { n: 2 }],
  ['Put 1 card from your Life in your trash', 'trashLife', { n: 1 }],
  [
    "K.O. up to 2 of your opponent's Characters with a cost of 5 or less or a cost of exactly 2",
    'koTarget',
    { side: 'opponent', upTo: 2, filter: { maxCost: 5, ...CHARACTER } },
  ],
  [
    'Play a { Navy } card with a cost of exactly 0 from your trash rested',
    'playFromTrash',
    { filter: { maxCost: 0, minCost: 0, subtype: 'Navy', ...CHARACTER }, restedOnPlay: true },
  ],
  [
    'Add up to 1 Event from your trash to your hand',
    'drawFromTrash',
    { n: 1, filter: { cardType: 'event' } },
  ],
  [
    'Look at 5 cards from the top of your deck, reveal up to 2 and shuffle',
    'searchDeck',
    { look: 5, take: 2, shuffleAfter: true },
  ],
  ['Then, shuffle your deck', 'shuffleDeck', {}],
  ['Trash three cards from your hand', 'trashFromHand', { n: 3 }],
  [
    'Rest up to 1 of your Characters with 5000 power or less',
    'restCharacter',
    { side: 'owner', upTo: 1, filter: { maxPower: 5000, ...CHARACTER } },
  ],
  ['Rest 2 DON!! cards', 'restDon', { n: 2 }],
  ['Give up to 2 rested DON!! cards to your Leader', 'attachDon', { n: 2 }],
  [
    "Your Leader gains +1000 power during your opponent's next turn",
    'givePower',
    { side: 'opponent', n: 1000, window: 'thisOpponentsTurn' },
  ],
  ['+2000 power for this turn', 'givePower', { side: 'owner', n: 2000, window: 'thisTurn' }],
  ["It can't attack next turn", 'cannotAttack', { side: 'any', window: 'thisOpponentsTurn' }],
  ["Place it at the bottom of the owner's deck", 'bottomDeckTarget', { side: 'any', upTo: 1 }],
])('%s', (clause, action, params) => {
  // `toEqual` treats a key holding `undefined` as absent, so the cases needn't mention a filter
  // that wasn't found.
  expect(matchClause(clause)?.actions).toEqual([{ action, params }])
})

// These fail for different reasons: "eleven" is no known number word, the trait stands between the
// count and the card type, and the last clause fits the wording of `trashLife` but doesn't mention
// life.
test.each([
  'Draw eleven cards',
  'Add up to 1 {Straw Hat Crew} type Character card from your trash to your hand',
  'Put 1 card in your trash',
])('no pattern claims "%s"', (clause) => {
  expect(matchClause(clause)).toBeUndefined()
})
