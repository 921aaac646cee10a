/*
 * Checks which yen rate wins when several are saved: manual, fetched, last active, then fixed.
 */
import { expect, test } from 'vitest'
import { resolveActiveJpyToPhp } from './jpy-to-php'

// Null, 0 and -1 all count as missing. The text '0.41' must come back as a number, because `toBe`
// does not convert.
test.each([
  ['staff’s own rate while it is switched on', [0.4, true, 0.37, 0.41], 0.4],
  ['the fetched rate while it is off', [0.4, false, 0.37, 0.41], 0.37],
  ['the fetched rate when the switch has no rate behind it', [0, true, 0.37, null], 0.37],
  ['the last active rate when nothing was fetched', [null, false, null, '0.41'], 0.41],
  ['a fixed rate when all else is missing', [null, true, 0, -1], 0.38],
] as const)('%s', (_, [manual_jpy_to_php, manual_override, auto_jpy_to_php, jpy_to_php], rate) => {
  expect(resolveActiveJpyToPhp({ manual_jpy_to_php, manual_override, auto_jpy_to_php, jpy_to_php })).toBe(
    rate,
  )
})

test('no settings at all give the fixed rate', () => {
  expect(resolveActiveJpyToPhp(null)).toBe(0.38)
})
