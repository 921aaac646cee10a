/*
 * Covers the life of a condition: splitting it from its clause, describing it and evaluating it
 * against what is known of the board. The first table pairs a clause with the expected condition
 * and its description. The second builds conditions by hand, so its results don't depend on the
 * parser, and checks that missing facts give `null` rather than `false`.
 */
import { expect, test } from 'vitest'
import { splitCondition } from '@/lib/simulator/effect-text/condition-split'
import {
  type ConditionContext,
  describeCondition,
  evaluateCondition,
  type StepCondition,
} from '@/lib/simulator/effect-text/conditions'

// Fixed wordings get a standardized `raw`, such as "opponent has 5+ cards in hand", while free
// conditions and counts keep the text of the clause.
test.each<[string, StepCondition, string]>([
  ['If you do, X', { kind: 'previousStepExecuted', raw: 'if you do' }, 'If you did the previous step'],
  ["If you don't, X", { kind: 'raw', raw: "you don't" }, "If you don't"],
  ['If you do not, X', { kind: 'raw', raw: 'you do not' }, 'If you do not'],
  [
    'If you have 2 or less Life, X',
    { kind: 'lifeAtMost', n: 2, raw: 'you have 2 or less Life' },
    'If you have 2 or less Life',
  ],
  [
    'If your Leader is multicolored and you have 1 or less Life, X',
    {
      kind: 'all',
      conditions: [
        { kind: 'leaderIsMulticolored', raw: 'your Leader is multicolored' },
        { kind: 'lifeAtMost', n: 1, raw: 'you have 1 or less Life' },
      ],
      raw: 'your Leader is multicolored AND you have 1 or less Life',
    },
    'If Leader is multicolored AND If you have 1 or less Life',
  ],
  [
    'If your Leader is multicolored and it is your turn, X',
    { kind: 'leaderIsMulticolored', raw: 'your Leader is multicolored' },
    'If Leader is multicolored',
  ],
  [
    'If your deck has 0 cards, X',
    { kind: 'deckIsEmpty', raw: 'your deck has 0 cards' },
    'If your deck has 0 cards',
  ],
  [
    'If your opponent has 5 or more cards in their hand, X',
    { kind: 'opponentHandAtLeast', n: 5, raw: 'opponent has 5+ cards in hand' },
    'If opponent has 5+ cards in hand',
  ],
  [
    'If you have a face-up Life card, X',
    { kind: 'yourFaceUpLifeAtLeast', n: 1, raw: 'you have a face-up Life card' },
    'If you have a face-up Life card',
  ],
  [
    'If you have two or more {Navy} Characters, X',
    { kind: 'hasCharacterWithTrait', trait: 'Navy', n: 2, raw: 'you have 2+ {Navy} Characters' },
    'If you have 2+ {Navy} Characters',
  ],
  [
    'If your Leader has the {Revolutionary Army} type, X',
    {
      kind: 'leaderHasTrait',
      trait: 'Revolutionary Army',
      raw: 'your Leader has the {Revolutionary Army} type',
    },
    'If Leader has {Revolutionary Army}',
  ],
  [
    'If your Leader is [Sabo], [Ace] or [Koala], X',
    { kind: 'leaderIsName', names: ['Sabo', 'Ace', 'Koala'], raw: 'your Leader is [Sabo], [Ace], [Koala]' },
    'If Leader is [Sabo] / [Ace] / [Koala]',
  ],
  [
    "If the number of DON!! cards on your field is equal to or less than the number on your opponent's field, X",
    { kind: 'yourDonLeqOpponentDon', raw: "your DON!! on field ≤ opponent's DON!! on field" },
    "If your DON!! on field ≤ opponent's DON!! on field",
  ],
  [
    'If you have 2 or less Life and your opponent has 3 or more DON!! cards, X',
    {
      kind: 'all',
      conditions: [
        { kind: 'lifeAtMost', n: 2, raw: 'you have 2 or less Life' },
        { kind: 'opponentDonAtLeast', n: 3, raw: 'your opponent has 3 or more DON!! cards' },
      ],
      raw: 'you have 2 or less Life AND your opponent has 3 or more DON!! cards',
    },
    'If you have 2 or less Life AND If opponent has 3+ DON!!',
  ],
  [
    'If your Leader has the Straw Hat Crew type, X',
    { kind: 'leaderHasTrait', trait: 'Straw Hat Crew', raw: 'your Leader has the Straw Hat Crew type' },
    'If Leader has {Straw Hat Crew}',
  ],
  [
    'If your Leader has the Navy type and you have 3 or more Characters, X',
    {
      kind: 'yourCharactersAtLeast',
      n: 3,
      raw: 'your Leader has the Navy type and you have 3 or more Characters',
    },
    'If you have 3+ Characters',
  ],
  [
    'If your opponent has 2 or more Characters, X',
    { kind: 'opponentCharactersAtLeast', n: 2, raw: 'your opponent has 2 or more Characters' },
    'If opponent has 2+ Characters',
  ],
])('"%s"', (clause, condition, description) => {
  // Every clause ends in "X", so this also checks where the condition stops. The row with three
  // Leader names has a comma inside its condition, and the body must still be just "X".
  expect(splitCondition(clause)).toEqual({ body: 'X', condition })
  // Describes the expected condition, which the line above has shown to equal the parsed one.
  expect(describeCondition(condition)).toBe(description)
})

// Without a comma the end of the condition is unknown, so even the word "If" must stay in the
// body.
test('a clause without a comma has no condition', () => {
  expect(splitCondition('If it is your turn draw 1 card')).toEqual({ body: 'If it is your turn draw 1 card' })
})

/**
 * These helpers leave `raw` blank because evaluation goes by the kind and its values, not by the
 * text.
 */
const life = (n: number): StepCondition => ({ kind: 'lifeAtMost', n, raw: '' })
const all = (...conditions: StepCondition[]): StepCondition => ({ kind: 'all', conditions, raw: '' })
/**
 * Stays undecided on any context, which makes it the unknown part in the `all` rows.
 */
const unknown: StepCondition = { kind: 'raw', raw: 'it is your turn' }

// The `all` rows show that one failed part decides the result wherever it stands, while an unknown
// part beside a met one gives `null`. A count of 0 is a known fact and gives `false`, but a
// missing count gives `null`. Empty Leader lists count as missing too. In the
// `hasCharacterWithTrait` row one of two Characters has the trait, and 1 is below the wanted 2.
test.each<[StepCondition, Partial<ConditionContext>, boolean | null]>([
  [life(2), {}, true],
  [life(1), {}, false],
  [all(life(2), unknown), {}, null],
  [all(unknown, life(1)), {}, false],
  [{ kind: 'opponentCharactersAtLeast', n: 1, raw: '' }, {}, null],
  [{ kind: 'opponentCharactersAtLeast', n: 1, raw: '' }, { opponentCharactersCount: 0 }, false],
  [{ kind: 'yourDonLeqOpponentDon', raw: '' }, { yourDonCount: 3 }, null],
  [{ kind: 'yourDonLeqOpponentDon', raw: '' }, { yourDonCount: 3, opponentDonCount: 3 }, true],
  [{ kind: 'leaderIsMulticolored', raw: '' }, { leaderColors: [] }, null],
  [{ kind: 'leaderHasTrait', trait: 'Navy', raw: '' }, { leaderFamilies: [] }, null],
  [{ kind: 'leaderHasTrait', trait: 'Navy', raw: '' }, { leaderFamilies: ['former navy'] }, true],
  [{ kind: 'leaderIsName', names: ['Monkey D. Luffy'], raw: '' }, { leaderName: 'Monkey.D.Luffy' }, true],
  [
    { kind: 'hasCharacterWithTrait', trait: 'Navy', n: 2, raw: '' },
    { yourCharacterTraits: [['Navy'], []] },
    false,
  ],
  [{ kind: 'previousStepExecuted', raw: '' }, { previousOutcome: 'skipped' }, false],
])('%j on %j is %s', (condition, facts, result) => {
  // The default of 2 Life comes first, so a row's own facts would override it. With it, `life(2)`
  // is just met and `life(1)` just fails, which pins down that the bound is inclusive.
  expect(evaluateCondition(condition, { yourLifeCount: 2, ...facts })).toBe(result)
})
