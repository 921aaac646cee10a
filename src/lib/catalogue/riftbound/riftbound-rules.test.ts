/*
 * Checks that a list, JSON and plain text all become trimmed lines, even if plain text starts with
 * a bracket.
 */
import { expect, test } from 'vitest'
import { parseRules } from './riftbound-rules'

test.each([
  [[' Draw 1. ', ''], ['Draw 1.']],
  ['["Draw 1.", "Discard 1."]', ['Draw 1.', 'Discard 1.']],
  ['[Action] Draw 1.\r\n\nDiscard 1.', ['[Action] Draw 1.', 'Discard 1.']],
  [null, []],
])('the rules %j have the lines %j', (rules, lines) => expect(parseRules(rules)).toEqual(lines))
