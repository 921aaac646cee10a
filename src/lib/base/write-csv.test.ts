import { expect, test } from 'vitest'
import { type CsvStyle, writeCsv } from './write-csv'

test.each<[CsvStyle, string]>([
  [{}, '"a""b","c,d","e\nf","g\rh","0",""\n\n"true"'],
  [{ quoting: 'quote-comma-lf' }, '"a""b","c,d","e\nf",g\rh,0,\n\ntrue'],
  [{ quoting: 'quote-comma-lf-cr', endsWithLineFeed: true }, '"a""b","c,d","e\nf","g\rh",0,\n\ntrue\n'],
])('CSV in the style %o', (style, text) => {
  expect(writeCsv([['a"b', 'c,d', 'e\nf', 'g\rh', 0, null], [], [true]], style)).toBe(text)
})

test.each([
  ['=HYPERLINK("x")', `"'=HYPERLINK(""x"")"`],
  ['@SUM(A1)', "'@SUM(A1)"],
  ['-1+cmd|A0', "'-1+cmd|A0"],
  [' ＝A1', "' ＝A1"],
  // Some spreadsheets start a new cell at these separators.
  ['Nami;=A1', '"Nami;=A1"'],
  ['Nami\r=A1', '"Nami\r=A1"'],
  ['-12.50', '-12.50'],
  ['+3%', '+3%'],
  ['—', '—'],
  ['-', '-'],
  [-12.5, '-12.5'],
])('no spreadsheet runs the cell %j as a formula', (cell, written) => {
  expect(writeCsv([[cell]], { quoting: 'quote-comma-lf' })).toBe(written)
})
