import { expect, test } from 'vitest'
import { extractCode, looksLikeCardCode, normalizeCardCode, parseDeckList } from './deck-parser'

test('a pasted list becomes merged entries in its own order', () => {
  const list = [
    'Leader:',
    '1 OP01-001 Roronoa Zoro',
    '',
    'Deck:',
    '4xOP01-013',
    '4 op01 016 Nami',
    '- 3 P-1',
    'OP01-013 x2',
    '2 Sanji',
    'sanji x2',
    'DON!!',
    '•',
    'OP13002',
  ]
  const { entries, cards, skipped } = parseDeckList(list.join('\r\n'))
  expect(entries).toEqual([
    { name: 'OP01-001', qty: 1 },
    { name: 'OP01-013', qty: 6 },
    { name: 'op01-016 Nami', qty: 4 },
    { name: 'P-001', qty: 3 },
    { name: 'Sanji', qty: 4 },
    { name: 'DON!!', qty: 1 },
    { name: 'OP13-002', qty: 1 },
  ])
  expect(cards).toHaveLength(20)
  expect(cards.slice(0, 3)).toEqual(['OP01-001', 'OP01-013', 'OP01-013'])
  expect(skipped).toBe(3)
})

/**
 * Lines that players paste, and the expected result. A "?" marks lines of which the parser may have missed a
 * part.
 */
const FORMATS = {
  'the code alone or with a name': {
    '4 OP01-001 Roronoa Zoro': 'OP01-001 ×4',
    '4 Nami (OP01-016)': 'OP01-016 ×4',
    '4x Nami OP01-016': 'OP01-016 ×4',
    'x4 Nami [OP01-016]': 'OP01-016 ×4',
    'Roronoa Zoro OP01-001 x4': 'OP01-001 ×4',
    'Nami (OP01-016) (x4)': 'OP01-016 ×4',
    'OP01-016 x4 Nami': 'OP01-016 ×4',
    'OP01-016 (4)': 'OP01-016 ×4',
    'OP01-016 - 4': 'OP01-016 ×4',
    '4 OP01-001 x2': 'OP01-001 ×4',
    '4 OP01-016 OP01-016': 'OP01-016 ×4',
    '4 op13-002 Luffy': 'op13-002 Luffy ×4',
    'OP01-001 Roronoa Zoro x4': 'OP01-001 ×4',
    'Roronoa Zoro x4 (OP01-001)': 'OP01-001 ×4',
    'OP01-024 Monkey.D.Luffy [DON!! x2]': 'OP01-024 ×1',
    'OP01-016 Nami (4)': 'OP01-016 ×1 ?',
    'OP01-016 ₱50': 'OP01-016 ×1 ?',
    '₱50 OP01-016': 'OP01-016 ×1 ?',
    'op01-016 nami 4': 'op01-016 nami 4 ×1 ?',
    '4 OP01-001 or OP01-016': 'OP01-001 ×4 ?',
  },
  'other spellings': {
    '4 OP 13 002': 'OP13-002 ×4',
    '4 x OP13002': 'OP13-002 ×4',
    '4x OP01–016': 'OP01-016 ×4',
    '4\u00a0OP01-016\u00a0Nami': 'OP01-016 ×4',
    '4 P-1': 'P-001 ×4',
    '4 OP-01-016 Nami': 'OP01-016 ×4',
    'op01-016 4': 'OP01-016 ×4',
    '(4) Op01-016': 'OP01-016 ×4',
    '4pcs OP01-016': 'OP01-016 ×4',
    'OP01-016 4pcs': 'OP01-016 ×4',
    '150 pcs OP01-016': 'OP01-016 ×99',
    'ＯＰ０１－０１６　×４': 'OP01-016 ×4',
    '> 4 OP01-016': 'OP01-016 ×4',
    'Characters (42): 4 OP01-016': 'OP01-016 ×4',
    'SB: 2 OP01-016': 'OP01-016 ×2',
    '0 OP01-001': 'OP01-001 ×1',
    '150 OP01-001': 'OP01-001 ×99',
  },
  prints: {
    'OP01-001_P1': 'OP01-001 ×1',
    'OP01-016_P1 x4': 'OP01-016 ×4',
    '4xop01-016_p1': 'op01-016_p1 ×4',
    'OP01-016 (Parallel) x4': 'OP01-016 ×4',
  },
  'costs and powers': {
    'OP01-016 (4000)': 'OP01-016 ×1',
    'OP01-016 (1) (4000) x4': 'OP01-016 ×4',
    '4× OP01-016 (1)': 'OP01-016 ×4',
    '4 OP01-016 Nami (1)': 'OP01-016 ×4',
  },
  'numbered lists': {
    '13) OP01-016 x4': 'OP01-016 ×4',
    '13: OP01-016 x4': 'OP01-016 ×4',
    '2) OP01-016 Nami': 'OP01-016 ×1',
    '2. Nami OP01-016 x4': 'OP01-016 ×4',
    '12. 4 OP01-016 Nami': 'OP01-016 ×4',
    '1 - 4x OP01-016': 'OP01-016 ×4',
    '1. Nami': 'Nami ×1',
  },
  spreadsheets: {
    '4, Nami, OP01-016': 'OP01-016 ×4',
    'Nami,OP01-016,4': 'OP01-016 ×4',
    'OP01-016;Nami;4': 'OP01-016 ×4',
    '13,OP01-016,4': 'OP01-016 ×4',
    '2,OP01-016,4': 'OP01-016 ×4 ?',
    '"OP01-016","Nami","4"': 'OP01-016 ×4',
    'OP01-016\tNami\t4': 'OP01-016 ×4',
    '| 4 | OP01-016 | Nami |': 'OP01-016 ×4',
  },
  'lists on one line': {
    '1 OP01-001, 4 OP01-016': 'OP01-001 ×1, OP01-016 ×4',
    '1 op01-001; 4 op01-016': 'OP01-001 ×1, OP01-016 ×4',
    '1 Op01-001, 4 Op01-016': 'OP01-001 ×1, OP01-016 ×4',
    'OP01-001,1,OP01-016,4': 'OP01-001 ×1, OP01-016 ×4',
    'Zoro (OP01-001) x1, Nami (OP01-016) x4': 'OP01-001 ×1, OP01-016 ×4',
    'Leader: OP01-001, 4 OP01-016, 2 P-001': 'OP01-001 ×1, OP01-016 ×4, P-001 ×2',
    '1 OP01-001 Roronoa Zoro 4 OP01-016 Nami': 'OP01-001 ×1, OP01-016 ×4',
    'OP01-001 x1 OP01-016 x4': 'OP01-001 ×1, OP01-016 ×4',
    'OP01-001 OP01-016 OP01-016': 'OP01-001 ×1, OP01-016 ×2',
    '1 OP01-001, OP01-016, OP01-016': 'OP01-001 ×1, OP01-016 ×2',
    'Zoro x1 (OP01-001) Nami x4 (OP01-016)': 'OP01-001 ×1, OP01-016 ×4',
    '4 Nami, 2 Zoro': 'Nami ×4, Zoro ×2',
    'Nami x4; Zoro x2': 'Nami ×4, Zoro ×2',
    '4pcs Nami, 2pcs Zoro': 'Nami ×4, Zoro ×2',
    '4 OP01-016 https://cards.test/OP01-016.png': 'OP01-016 ×4',
  },
  JSON: {
    '["OP01-001","OP01-016"]': 'OP01-001 ×1, OP01-016 ×1',
    '["OP01 Zoro","OP01-001","OP01 016","Nami"]': 'OP01-001 ×1, OP01-016 ×1, Nami ×1',
    '{"OP01-001":1,"OP01-016":4}': 'OP01-001 ×1, OP01-016 ×4',
    '{"leader":"OP01-001","OP01-016":4}': 'OP01-001 ×1, OP01-016 ×4',
    '{"OP01-016":{"name":"Nami","count":4}}': 'OP01-016 ×4',
    '[{"id":"OP01-016","image":"OP01-016.png","count":4}]': 'OP01-016 ×4',
  },
  'names without a code': {
    '4xZoro': '4xZoro ×1',
    '4 xZoro': 'xZoro ×4',
    '4 x  Roronoa   Zoro': 'Roronoa Zoro ×4',
    'x3 Nami': 'Nami ×3',
    'Nami x 3': 'Nami ×3',
    'Charizard ex 4pcs': 'Charizard ex ×4',
    '4× Nami': 'Nami ×4',
    '4 Krenko, Mob Boss': 'Krenko, Mob Boss ×4',
    constructor: 'constructor ×1',
  },
}

test.each(Object.entries(FORMATS))('the formats of pasted lists: %s', (_group, lists) => {
  const read = Object.keys(lists).map((text) => {
    const { entries, unclear } = parseDeckList(text)
    const cards = entries.map(({ name, qty }) => `${name} ×${qty}`).join(', ')
    return [text, unclear ? `${cards} ?` : cards]
  })
  expect(Object.fromEntries(read)).toEqual(lists)
})

test.each([
  'Characters (42)',
  'Main Deck:',
  '== Events: 8 ==',
  'Stage cards',
  'DON!! Deck (10)',
  '8 Events',
  'Stages x2',
  'Main Deck (50 cards)',
  'Total: 50 cards',
  'Quantity,Card Number,Card Name',
  '-----',
])('the heading %j is no card', (line) => {
  expect(parseDeckList(line)).toEqual({ cards: [], entries: [], skipped: 1 })
})

test('only single lines are capped, not their sum', () => {
  expect(parseDeckList('99 OP01-001\n99 op01-001').entries).toEqual([{ name: 'OP01-001', qty: 198 }])
})

test.each([
  ['OP1-2', 'OP01-002'],
  ['OP-01-001', 'OP01-001'],
  ['OP013-002', 'OP013-002'],
  ['EB01-0001', 'EB01-0001'],
  ['p - 1', 'P-001'],
  ['OP13002', 'OP13-002'],
  [' Roronoa Zoro ', 'Roronoa Zoro'],
])('%j is normalized to %j', (text, code) => {
  expect(normalizeCardCode(text)).toBe(code)
})

test.each([
  ['OP01-001', true],
  ['OP-01-001', true],
  ['OP013-002', true],
  ['P-001', true],
  ['op01-001', false],
  ['OP01-01', false],
  ['P-0001', false],
  ['OP13002', false],
  ['Nami', false],
])('%j looks like a card code: %s', (text, expected) => {
  expect(looksLikeCardCode(text)).toBe(expected)
})

test.each([
  ['4 OP01-001 Roronoa Zoro', 'OP01-001'],
  ['op13-002 luffy', 'OP13-002'],
  ['4 P-0001 Nami', 'P-0001'],
  ['EB01-01', 'EB01-01'],
  ['4xOP13-002', null],
  ['OP01-001_P1', null],
  ['OP13002', null],
  ['OP1-1', null],
])('the code in %j is %j', (text, code) => {
  expect(extractCode(text)).toBe(code)
})

test('malicious text is parsed quickly', () => {
  const start = process.threadCpuUsage()
  for (const unit of [
    ' ',
    '9',
    'a ',
    'OP01 ',
    'x1 ',
    'a\u2028',
    '12 x ',
    'AB-',
    'OP01-001_P9',
    'x',
    '(',
    '-',
  ]) {
    parseDeckList(`1${unit.repeat(20_000)}\n!`)
    parseDeckList(`1,${unit.repeat(2000)}OP01-001 a`)
  }
  const { user, system } = process.threadCpuUsage(start)
  expect((user + system) / 1000).toBeLessThan(500)
})
