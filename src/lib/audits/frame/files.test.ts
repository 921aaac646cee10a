import { expect, test } from 'vitest'
import { type Columns, column } from './column'
import { type CsvStyle, csvTable, writeCsv } from './csv'
import { markdownFacts, markdownTable, writeMarkdown } from './markdown'

test.each<[CsvStyle, string]>([
  [{}, '"a""b","c,d","e\nf","g\rh","0",""\n\n"true"'],
  [{ quoting: 'quote-comma-lf' }, '"a""b","c,d","e\nf",g\rh,0,\n\ntrue'],
  [{ quoting: 'quote-comma-lf-cr', endsWithLineFeed: true }, '"a""b","c,d","e\nf","g\rh",0,\n\ntrue\n'],
])('CSV in the style %o', (style, text) => {
  expect(writeCsv([['a"b', 'c,d', 'e\nf', 'g\rh', 0, null], [], [true]], style)).toBe(text)
})

test('a column reads differently in CSV and in Markdown', () => {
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
  expect(writeCsv(csvTable(rows, columns), { quoting: 'quote-comma-lf' })).toBe(
    '#,Code,Share,Lost,Decks,At,Note\n1,OP01,12.5,Y,a | b | c,1970-01-01T00:00:00.000Z,',
  )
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
