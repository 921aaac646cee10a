/*
 * Checks the path from a whole effect text to its steps: cutting out the part for a timing,
 * splitting it into clauses, and reading costs, conditions and actions. Most cases compare
 * `parseGuidedSteps` with `traceParseGuidedSteps`, or use the trace to look at a stage that the
 * steps alone don't show. The last test feeds long repetitive texts to the parser and limits the
 * CPU time they may take.
 */
import { expect, test } from 'vitest'
import { parseGuidedSteps, traceParseGuidedSteps } from '@/lib/simulator/effect-text/parse'
import { type EffectTiming, extractTimingBody } from '@/lib/simulator/effect-text/timing'

// Adjacent tags behave differently depending on what joins them. With a slash, both timings reach
// the text, though the second keeps the tags in its body. With a space, the first timing ends at
// the second tag and has an empty body. Tags such as [Once Per Turn] and [Rush] don't end a body.
test.each<[string, EffectTiming, string]>([
  ['[On Play] Draw 1 card. [When Attacking] Rest 1 DON!!.', 'OnPlay', 'Draw 1 card.'],
  ['[On Play] Draw 1 card. [When Attacking] Rest 1 DON!!.', 'WhenAttacking', 'Rest 1 DON!!.'],
  ['[On Play]/[When Attacking] Draw 1 card.', 'OnPlay', 'Draw 1 card.'],
  ['[On Play]/[When Attacking] Draw 1 card.', 'WhenAttacking', '[On Play]/[When Attacking] Draw 1 card.'],
  ['[On Play] [When Attacking] Draw 1 card.', 'OnPlay', ''],
  ['[Activate: Main] [Once Per Turn] Draw 1 card.', 'ActivateMain', '[Once Per Turn] Draw 1 card.'],
  ['[On K. O.] Gain [Rush] now.\n [DON!! x1] Draw 1 card.', 'OnKO', 'Gain [Rush] now.'],
  ['[Main] Draw 1 card.\n[Rush: Character] …', 'ActivateMain', 'Draw 1 card.'],
])('in "%s", the timing %s has the text "%s"', (text, timing, body) => {
  expect(extractTimingBody(text, timing)).toBe(body)
})

// A comma with "then", an "and" before a new action, and the colon after a cost all separate
// clauses, but a full stop alone doesn't. Steps of a search are joined again with semicolons,
// because one matcher has to see them together.
test.each<[string, string[]]>([
  ['Draw 2 cards and trash 1 card from your hand.', ['Draw 2 cards', 'trash 1 card from your hand']],
  ['Draw 2 cards. Trash 1 card from your hand.', ['Draw 2 cards. Trash 1 card from your hand']],
  ['Draw 2 cards. Then, rest 1 DON!!, and then dance', ['Draw 2 cards', 'rest 1 DON!!', 'dance']],
  ['Trash 1 card from your hand: Draw 2 cards', ['Trash 1 card from your hand', 'Draw 2 cards']],
  ['This Character can also attack', ['This Character can', 'attack']],
  [
    "Look at 1 card from the top of your opponent's Life cards, then add it to your hand.",
    ["Look at 1 card from the top of your opponent's Life cards; add it to your hand"],
  ],
  [
    'Look at 5 cards from the top of your deck; reveal up to 1 Event card and add it to your hand. Then, place the rest at the bottom of your deck.',
    [
      'Look at 5 cards from the top of your deck; reveal up to 1 Event card and add it to your hand; place the rest at the bottom of your deck',
    ],
  ],
])('"%s" has the clauses %j', (text, clauses) => {
  expect(traceParseGuidedSteps(`[On Play] ${text}`, 'OnPlay').foldedClauses).toEqual(clauses)
})

// The strict comparison also rejects extra keys that are undefined. Each later step has
// `requiresPrevious`, so the draw depends on the condition check, and the check on the cost. The
// minus sign in the text is not a hyphen, and `n` is the positive count 1.
test('a cost, a condition and an effect become three steps', () => {
  const text = '[On Play] DON!! −1: If you have 3 or less Life, draw 1 card.'
  expect(parseGuidedSteps(text, 'OnPlay')).toStrictEqual([
    { kind: 'returnDon', n: 1, raw: 'DON!! −1', optional: true, confidence: 0.9, role: 'prerequisite' },
    {
      kind: 'conditionCheck',
      text: 'If you have 3 or less Life',
      raw: 'If you have 3 or less Life, draw 1 card',
      optional: false,
      confidence: 1,
      condition: { kind: 'lifeAtMost', n: 3, raw: 'you have 3 or less Life' },
      requiresPrevious: true,
      role: 'condition',
    },
    {
      kind: 'drawCards',
      n: 1,
      raw: 'draw 1 card',
      optional: false,
      confidence: 0.95,
      condition: { kind: 'previousStepExecuted', raw: 'if the condition passed' },
      requiresPrevious: true,
      role: 'effect',
    },
  ])
})

test('a cost is recognized after its tags, but only if a pattern matches it', () => {
  const kinds = (text: string) => parseGuidedSteps(text, 'ActivateMain').map((step) => [step.kind, step.role])
  expect(kinds('[Once Per Turn] Rest this Character: Draw 1 card.')).toEqual([
    ['rest', 'prerequisite'],
    ['drawCards', 'effect'],
  ])
  // A recognized cost is kept even if its effect is unknown; the effect then becomes a raw step.
  expect(kinds('Rest this Character: Dance.')).toEqual([
    ['rest', 'prerequisite'],
    ['raw', 'effect'],
  ])
  // This cost matches no cost pattern, so the clause isn't treated as "cost: effect". Only the
  // draw is found, and it has no role.
  expect(kinds('Trash this Character: Draw 1 card.')).toEqual([['drawCards', undefined]])
})

test('"you may" anywhere makes every step optional', () => {
  // "You may" stands before the cost only, yet the draw after the colon becomes optional too.
  const text = 'You may trash 1 card from your hand: Draw 2 cards.'
  expect(parseGuidedSteps(text, 'OnPlay')).toMatchObject([
    { kind: 'trashFromHand', optional: true },
    { kind: 'drawCards', optional: true },
  ])
})

test('a condition belongs to its step, or becomes a step of its own before an unknown clause', () => {
  // A condition that isn't recognized is still attached to the known action, with the kind 'raw'
  // and its own words.
  expect(parseGuidedSteps('If it is your turn, draw 1 card', 'OnPlay')).toMatchObject([
    { kind: 'drawCards', raw: 'draw 1 card', condition: { kind: 'raw', raw: 'it is your turn' } },
  ])
  const trace = traceParseGuidedSteps('[On Play] If your Leader is multicolored, dance.', 'OnPlay')
  // The recognized condition counts as a parsed step and "dance" doesn't, which gives 1/2 from a
  // single clause and leaves `unknown` false.
  expect(trace).toMatchObject({
    finalStepKinds: ['conditionCheck', 'raw'],
    unknown: false,
    summary: '1/2 step(s) parsed across 1 clause(s).',
  })
  expect(trace.clauseTraces[0]?.failureReason).toBe(
    'Condition [leaderIsMulticolored] recognized but body action "dance" matched no parser pattern.',
  )
})

test('a trigger may run the [Main] effect', () => {
  const text = "[Main] Draw 2 cards. [Trigger] Activate this card's [Main] effect."
  expect(parseGuidedSteps(text, 'Trigger')).toMatchObject([{ kind: 'drawCards', n: 2 }])
  // The trace keeps the timing that was asked for, although its clauses come from the [Main] part.
  expect(traceParseGuidedSteps(text, 'Trigger')).toMatchObject({
    timing: 'Trigger',
    summary: 'Trigger delegates to [Main] — 1/1 step(s) parsed across 1 clause(s).',
  })
})

test('without the tag of the timing, the whole text is parsed, but the trace stays empty', () => {
  expect(parseGuidedSteps('Draw 2 cards.', 'OnKO')).toMatchObject([{ kind: 'drawCards', n: 2 }])
  // The two functions differ on purpose of use here: the same text gives a step above, but no
  // clause traces.
  expect(traceParseGuidedSteps('Draw 2 cards.', 'OnKO')).toMatchObject({
    clauseTraces: [],
    summary: 'Timing block [OnKO] not present in effect text.',
  })
  expect(parseGuidedSteps(null, 'OnKO')).toEqual([])
  // A blank text is trimmed first, so it counts as empty and not as a text without the tag.
  expect(traceParseGuidedSteps(' ', 'OnKO').summary).toBe('Empty effect text.')
})

test('an unknown clause is left to the player, and the trace says why', () => {
  const trace = traceParseGuidedSteps('[On Play] Dance.', 'OnPlay')
  // The 64 is the number of patterns tried, so adding or removing a matcher changes this message.
  expect(trace.clauseTraces[0]?.failureReason).toBe('64 parser patterns ran; none matched clause "Dance".')
  expect(trace.summary).toBe('All 1 clause(s) fell through to raw. See per-clause failureReason.')
  expect(parseGuidedSteps('[On Play] Dance.', 'OnPlay')).toStrictEqual([
    { kind: 'raw', text: 'Dance', raw: 'Dance', optional: false, confidence: 0 },
  ])
})

// Each of these strings is harmless on its own, but repeating it must not make a pattern backtrack
// excessively
test.each([
  'you  ',
  'x:',
  ', ',
  'x;',
  '\n',
  '\u2028',
  '9',
  'play 1 [',
  'add 1 [a] or [b], ',
  'play a character card and a ',
  'choose up to 1 a and up to 1 b from your trash; play 1 card ',
  'give 1 of your Leader ',
  'set 1 rested Character ',
  'reveal the top card of your deck. If it is a card ',
  "at the end of your opponent's next turn ",
  'look at 1 card from the top of your deck reveal 1 ',
  '.[Main ',
  'Choose one: • a\n- b',
])('20,000 characters of %j take no more than 100 ms', (crumb) => {
  // `repeat` rounds its count down: the 18 characters of 'add 1 [a] or [b], ' are repeated 1,111
  // times, which makes 19,998. The opening words start a condition, so the condition patterns have
  // to deal with the long text as well.
  const text = `If your Leader is a${crumb.repeat(20_000 / crumb.length)}b`
  // Takes the CPU time of the best of three runs, so that other load on the machine doesn't count
  const times = [1, 2, 3].map(() => {
    const start = process.threadCpuUsage()
    parseGuidedSteps(text, 'OnPlay')
    const { user, system } = process.threadCpuUsage(start)
    // The usage is in microseconds and counted from `start`, so dividing by 1,000 gives
    // milliseconds.
    return (user + system) / 1000
  })
  expect(Math.min(...times)).toBeLessThan(100)
})
