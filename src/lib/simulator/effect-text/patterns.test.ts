/*
 * Checks the matchers one clause at a time, through the public parser and not by calling them
 * directly. The worked examples tie every position in `PATTERNS` to a clause and its exact step.
 * The table after them covers wordings on the border between matchers, and compares only the
 * fields it names. The last test reads a search that is spread over several sentences.
 */
import { expect, test } from 'vitest'
import { parseGuidedSteps, traceParseGuidedSteps } from '@/lib/simulator/effect-text/parse'
import { PATTERNS } from '@/lib/simulator/effect-text/patterns'
import { WORKED_EXAMPLES } from '@/lib/simulator/effect-text/test-data/worked-examples'

// The strict comparison means that an example has to list each field of its step, and that a
// matcher which starts to return an extra key fails here, even if the value is undefined. `raw` is
// filled in from the clause, unless the example has its own.
test.each(WORKED_EXAMPLES)('matcher %i reads "%s"', (index, clause, step) => {
  // The full stop is added here but is absent from the expected `raw`, so this also checks that it
  // is removed from the end of the clause.
  const text = `[On Play] ${clause}.`
  expect(parseGuidedSteps(text, 'OnPlay')).toStrictEqual([{ raw: clause, ...step }])
  // The attempts end with the matcher that was accepted, so the last index shows which one read
  // the clause. The same step from a different matcher would pass the line above but fail here.
  // This protects the order of `PATTERNS`, where a new matcher placed too early could take clauses
  // from a later one.
  expect(traceParseGuidedSteps(text, 'OnPlay').clauseTraces[0]?.attempts.at(-1)?.index).toBe(index)
})

test('every matcher has its example', () => {
  // The keys are 0, 1, 2 and so on, so the examples must be in the order of `PATTERNS`, with
  // exactly one for each matcher. Inserting a matcher in the middle shifts the index of every
  // example after it.
  expect(WORKED_EXAMPLES.map(([index]) => index)).toEqual([...PATTERNS.keys()])
})

// Wordings that two matchers could both claim, or that a matcher must reject
test.each<[string, Record<string, unknown>]>([
  ['Choose one: • Draw 1 card', { kind: 'drawCards' }],
  ['Choose one -\n- Draw 1 card\n- Dance', { kind: 'chooseOne', optionLabels: ['Draw 1 card', 'Dance'] }],
  ['Trash 1 card from the top of your opponent’s Life cards', { kind: 'raw' }],
  ['Add two cards from the top of your Life cards to your hand', { kind: 'raw' }],
  ['Look at 3 cards from the top of your deck and add them to your hand', { kind: 'raw' }],
  ["K.O. 1 of your opponent's Characters with 3000 power or less", { kind: 'koCharacter', maxPower: 3000 }],
  ["K.O. all of your opponent's Characters with 0 power", { kind: 'koCharacter', upTo: 99, maxPower: 0 }],
  [
    "K.O. 1 of your opponent's Characters with 5000 power or more",
    { kind: 'koCharacter', maxPower: undefined },
  ],
  ["K.O. all of your opponent's Characters with a cost of 3 or less", { kind: 'raw' }],
  [
    "K.O. 1 of your opponent's Characters with a base cost of 4 or less",
    { kind: 'koCharacter', maxCost: undefined },
  ],
  ['Trash 1 of your Characters', { kind: 'koCharacter', targetSide: 'owner' }],
  ['Trash 1 Character card from your hand', { kind: 'raw' }],
  ['You may trash 1 Character card with 6000 power from your hand', { kind: 'raw' }],
  ["Trash up to 1 Character card with a cost of 8 or more from your opponent's hand", { kind: 'raw' }],
  ['Trash 1 card from your hand', { kind: 'trashFromHand', targetSide: 'your' }],
  ["Up to 1 of your opponent's Character cannot attack", { kind: 'cannotAttack' }],
  [
    "Up to 2 of your opponent's Characters cannot attack",
    { kind: 'disableAttacker', expiresAt: 'endOfTurn' },
  ],
  ["Up to 2 of your opponent's Characters cannot attack this turn", { kind: 'raw' }],
  ["Activate this card's [On K.O.] effect", { kind: 'replayTiming', timing: 'OnKO' }],
  ["Activate this card's [When Attacking] effect", { kind: 'raw' }],
  ["Rest up to 1 of your opponent's Leader", { kind: 'rest', leaderOnly: true }],
  ["Rest up to 1 of your opponent's Leader or Character cards", { kind: 'rest', leaderOnly: undefined }],
  ['Rest your Leader and your Characters', { kind: 'raw' }],
  ['Play up to 1 Character card and a [On K.O.] from your trash', { kind: 'raw' }],
  ['Play up to 1 [Sabo] or [Koala] Characters from your trash', { kind: 'raw' }],
  [
    'Add up to 1 red Character card with a cost of 2 to 5 from your trash to your hand',
    { filter: { cardType: 'character', color: 'red', minCost: 2, maxCost: 5 } },
  ],
  ['Add up to 1 Character card with a cost of 2 from your trash to your hand', { kind: 'raw' }],
  [
    'Play up to 1 Character card with a cost of 3 or less from your hand',
    { kind: 'playFromTrash', source: 'hand' },
  ],
  ['Play up to 1 Event card from your hand', { kind: 'playFromHand', cardType: 'any' }],
  ['Add up to 1 DON!! card from your DON!! deck and rest it', { kind: 'attachDon', state: 'active' }],
  ['Pay DON!! −1', { kind: 'raw' }],
  ['Return 1 Character to the bottom of the owner’s deck', { kind: 'raw' }],
  ["Return 1 Character to the bottom of the owner's deck", { kind: 'returnToDeck', destination: 'bottom' }],
  [
    'Place 1 Character with a cost of 4 or More at the bottom of your deck',
    { kind: 'bottomDeck', filter: { cardType: 'character', minCost: 4 } },
  ],
  ['Your Leader gains +1000 power', { kind: 'modifyPower', targetSide: 'self', duration: 'permanent' }],
  ['This Character gains +1000 power and [Rush]', { kind: 'modifyPower', delta: 1000 }],
  [
    'Give up to 1 of your Leader or Character +1000 power',
    { kind: 'modifyPower', allowLeader: true, leaderOnly: false },
  ],
  ['Reveal 1 card of your deck. If it is a Character card, play it', { kind: 'deckLook', mode: 'reveal' }],
  ['Place the top 3 cards of your deck at the bottom of your deck', { kind: 'deckTopToTrash', n: 3 }],
  [
    "During your opponent's next Refresh Phase, 1 of their DON!! cards does not become active",
    { kind: 'delayedRestOpponentDon', n: 1, when: 'opponentNextRefresh' },
  ],
  ["1 of your opponent's Characters will not become active", { kind: 'raw' }],
  [
    "All of your opponent's DON!! will not become active",
    { kind: 'preventRefresh', upTo: 99, targetCategory: 'don' },
  ],
  ['Once per turn, set up to 1 of your DON!! cards as active', { kind: 'setActiveDon' }],
  ["Once per turn, negate the effect of up to 1 of your opponent's Characters", { kind: 'passiveRule' }],
  [
    "Give up to 1 of your opponent's rested DON!! cards to 1 of their Characters",
    { kind: 'giveOpponentDon', sourceArea: 'restedDon', targetSide: 'opponent', targetCategory: 'character' },
  ],
])('"%s"', (clause, step) => {
  // The clauses have no timing tag, so this relies on the parser reading the whole text in that
  // case.
  const steps = parseGuidedSteps(clause, 'OnPlay')
  // Without this check, a clause that was wrongly split could pass on the strength of its first
  // step.
  expect(steps).toHaveLength(1)
  // Fields that the row doesn't mention are dropped before the comparison, so a row states only
  // what matters to its wording. A nested `filter` is still compared as a whole: an extra limit
  // with a value in it would fail.
  const read = Object.entries(steps[0]!).filter(([field]) => field in step)
  // `toEqual` treats a missing key and an undefined one alike. A row with `maxPower: undefined`
  // therefore passes if the field is absent, but fails if "5000 power or more" is read as a
  // maximum of 5000.
  expect(Object.fromEntries(read)).toEqual(step)
})

// "Then" would normally start a new clause, so the single step also shows that the sentences of
// the search were joined before matching.
test('a search reads the names and costs around the revealed card', () => {
  const text =
    'Look at the top five cards of your deck. Then, reveal up to 2 Event cards with a cost of 3 or less other than [Rampage] or up to 1 [Zeus] and add them to your hand. Then, trash the rest.'
  // The word "five" becomes 5. The name after "other than" is excluded, in the list as well as in
  // the single field, while the one after "or up to 1" is an alternative to the Event cards and
  // goes into `orNames`.
  expect(parseGuidedSteps(text, 'OnPlay')).toMatchObject([
    {
      kind: 'searchDeckToHand',
      lookAt: 5,
      addUpTo: 2,
      filter: {
        cardType: 'event',
        maxCost: 3,
        excludeNames: ['Rampage'],
        excludeName: 'Rampage',
        orNames: ['Zeus'],
      },
      restDestination: 'shuffle',
    },
  ])
})
