/*
 * Runs the helpers of price pages on tables of cases, where the last columns hold the expected
 * result.
 */
import { expect, test } from 'vitest'
import { backLink, fmtPct, readPriceVariant, yenAxis } from './price-page'

// The index "2abc" is read as 2, since parsing stops at the first non-digit. 0 and 51 fall just
// outside the range of 1 to 50, and "%" can't be decoded, which leaves an empty section.
test.each([
  ['sec', '2abc', { cardCode: 'OP01-001', raritySection: 'SEC', variantIndex: 2 }],
  ['sec', '0', null],
  ['sec', '51', null],
  ['%', '1', null],
])('section %s with index %s names %o', (raritySection, variantIndex, variant) => {
  expect(readPriceVariant({ cardCode: 'op01-001', raritySection, variantIndex })).toEqual(variant)
})

test.each([
  [{ from: '/price-check' }, 'Back to Price Check'],
  [{ from: '/one-piece-db/sets/OP01' }, 'Back to Set'],
  [{ from: 'elsewhere', setCode: 'OP05' }, 'Back to OP05'],
  [{}, 'Back to One Piece Sets'],
])('the back link for %o reads "%s"', (search, label) => expect(backLink(search).label).toBe(label))

// Text and tone are rounded apart: 0.49 reads "+0.5%", yet stays flat because it is below 0.5.
test.each([
  [0.5, '+0.5%', 'up'],
  [0.49, '+0.5%', 'flat'],
  [-12.34, '-12.3%', 'down'],
  [null, '—', null],
])('a change of %s reads %s', (change, text, tone) => expect(fmtPct(change)).toEqual({ text, tone }))

test('the axis shows whole yen where thousands would repeat', () => {
  expect(yenAxis([180, 420])(300)).toBe('¥300')
  expect(yenAxis([40_000, 62_000])(55_000)).toBe('¥55k')
})
