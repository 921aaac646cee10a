/*
 * Checks which of the four kinds an effect text gets, and which steps survive a failed condition.
 * The texts go through the real parser first, so a change in parsing can break these tests too.
 */
import { expect, test } from 'vitest'
import { classifyEffect } from '@/lib/simulator/effect-text/classify'
import { parseGuidedSteps } from '@/lib/simulator/effect-text/parse'

/**
 * The context holds nothing but the Life count. With 4 Life, "2 or less Life" is known to fail,
 * while a condition on the opponent's DON!! stays undecided and its steps are kept.
 */
const classify = (text: string, yourLifeCount = 4) =>
  classifyEffect(parseGuidedSteps(text, 'OnPlay'), { yourLifeCount })

test.each([
  ['', 'noop', 'All conditions failed or no executable steps'],
  ['If you have 2 or less Life, draw 1 card', 'noop', 'All conditions failed or no executable steps'],
  ['Draw 1 card', 'auto', 'All steps are deterministic — auto-resolved'],
  ["K.O. all of your opponent's Characters with 3000 power or less", 'auto', expect.any(String)],
  ['This Character gains +1000 power', 'auto', expect.any(String)],
  ['If your opponent has 5 or more DON!! cards, draw 1 card', 'auto', expect.any(String)],
  [
    "K.O. 1 of your opponent's Characters",
    'smart',
    '1 step(s) auto-resolve when only one legal target exists',
  ],
  [
    'Look at 5 cards from the top of your deck; reveal up to 1 card and add it to your hand',
    'smart',
    expect.any(String),
  ],
  [
    'Look at 2 cards from the top of your deck; reveal up to 2 cards and add them to your hand',
    'auto',
    expect.any(String),
  ],
  ["Draw 1 card; K.O. 1 of your opponent's Characters; dance", 'choice', '2 step(s) need a player decision'],
  // The failed condition is dropped, but the unparsed words remain as a step for the player
  ['If you have 2 or less Life, dance', 'choice', '1 step(s) need a player decision'],
])('"%s" is %s', (text, kind, reason) => {
  expect(classify(text)).toMatchObject({ kind, reason })
})

// At 4 Life the condition fails and takes the cost before it and the draw after it along, which
// leaves the last step. At 3 Life all four steps stay.
test('no cost is paid for an effect whose condition is known to fail', () => {
  const text = 'DON!! −1: If you have 3 or less Life, draw 1 card; rest 1 DON!!'
  expect(classify(text, 4).executable.map((step) => step.kind)).toEqual(['restDon'])
  expect(classify(text, 3).executable).toHaveLength(4)
})
