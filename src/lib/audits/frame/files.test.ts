/*
 * Tests that one set of columns gives raw values in CSV and formatted ones in Markdown.
 */
import { expect, test } from 'vitest'
import { writeCsv } from '@/lib/base/write-csv'
import { type Columns, column } from './column'
import { csvTable } from './csv'
import { markdownFacts, markdownTable, writeMarkdown } from './markdown'

test('a column reads differently in CSV and in Markdown', () => {
  // The time 0 gives the same ISO text in every time zone.
  const rows = [{ code: 'OP01', share: 12.5, isLost: true, decks: ['a', 'b', 'c'], at: 0, note: null }]
  const columns: Columns<(typeof rows)[number]> = {
    '#': column.rank(),
    Code: column.code('code'),
    Share: column.percent('share'),
    Lost: column.flag('isLost', ['Y', 'N'], { align: 'center' }),
    Decks: column.list('decks', { shown: 2 }),
    At: column.time('at'),
    Note: 'note',
  }
  // `shown` doesn't limit CSV, so all three decks appear; the percentage has no sign, and null
  // leaves the last field empty.
  expect(writeCsv(csvTable(rows, columns), { quoting: 'quote-comma-lf' })).toBe(
    '#,Code,Share,Lost,Decks,At,Note\n1,OP01,12.5,Y,a | b | c,1970-01-01T00:00:00.000Z,',
  )
  // The empty string stays as a blank line, whereas `false` leaves no line at all.
  expect(
    writeMarkdown([markdownFacts({ Rows: 1 }), '', false, [markdownTable(rows, columns)]]).split('\n'),
  ).toEqual([
    '- Rows: 1',
    '',
    '| # | Code | Share | Lost | Decks | At | Note |',
    '|---:|---|---:|:---:|---|---|---|',
    '| 1 | `OP01` | 12.5% | Y | a, b | 1970-01-01T00:00:00.000Z | — |',
  ])
})
