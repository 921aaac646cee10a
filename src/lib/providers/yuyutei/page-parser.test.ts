/*
 * Checks the page parser on small HTML strings that are built from a header and some tiles. Most
 * tests run the whole parser with the One Piece grammar, so they cover the scanning, the numbering
 * of variants and the counts together. The Gundam grammar and the price helper have short tests at
 * the end.
 */
import { describe, expect, test } from 'vitest'
import { djb2, normalizeJpyPrice } from '@/lib/yuyutei-shared'
import { classifyGundamRarity, GUNDAM_PAGES, ONE_PIECE_PAGES } from './page-grammar'
import { parseYuyuteiHtml } from './page-parser'

/**
 * The page's own path matters: "/1.jpg" resolves against the host, but "card/1" against "/sell/".
 */
const PAGE = 'https://shop.test/sell/op01'
const parse = (html: string) => parseYuyuteiHtml(ONE_PIECE_PAGES, html, PAGE, 'op01')
const header = (label: string) => `<span class="x"> ${label} </span> Card List`
const tile = (code: string, after = '100円', name = 'ルフィ') => `<img alt="${code} SR ${name}">${after}`

test('fingerprints stay the same as those already stored', () => {
  expect([djb2(''), djb2('abc')]).toEqual(['1505', 'b873285'])
  // This hashes a whole tile key, so it also fails if `numberDistinctTiles` joins other parts or
  // changes their order.
  expect(parse(header('SR') + tile('OP01-001', '1,980 円')).tiles[0]?.tileFingerprint).toBe('9d873c07')
})

test('a duplicate takes no variant index, and reprints are kept', () => {
  const page = parse(
    [
      header('SR'),
      tile('OP01-001', '100円', 'Red  Hawk'),
      tile('OP01-001', '100円', 'red hawk'),
      tile('OP01-001', '200円'),
      '<H2 id="a">P-SR</h3>',
      tile('OP01-001'),
      tile('ST01-001'),
      header('sec'),
      tile('P-001'),
      header('P-P'),
      tile('P-001'),
    ].join(''),
  )
  // The two "Red Hawk" tiles differ just in case and spaces, so the second is dropped and the 200円
  // tile gets index 2, not 3. The label "sec" is no known section in lower case, so the first
  // P-001 stays in P-SR.
  expect(page.tiles.map((one) => `${one.cardCode} ${one.raritySection} ${one.variantIndex}`)).toEqual([
    'OP01-001 SR 1',
    'OP01-001 SR 2',
    'OP01-001 P-SR 1',
    'ST01-001 P-SR 1',
    'P-001 P-SR 1',
    'P-001 P-P 1',
  ])
  expect(page).toMatchObject({
    sectionsDetected: ['P-P', 'P-SR', 'SR'],
    rawTileCount: 7,
    duplicateTilesRemoved: 1,
    validReprintRows: 1,
  })
})

test.each([
  ['<FOOTER>', 1],
  ['<div data-id=new_arrivals>', 1],
  ["<div id='side-bar'>", 1],
  ['<div class="box Ranking">', 1],
  ['<div class="side-box">', 2],
  ['<footers>', 2],
])('with %s between them, %i tiles belong to the listing', (between, kept) => {
  // The leading `<aside>` doesn't end the listing, since the search for its end starts at the
  // first header. OP01-009 stands before that header and is skipped in each case, hence `3 -
  // kept`.
  const page = parse(
    `<aside>${tile('OP01-009')}${header('R')}${tile('OP01-001')}${between}${tile('OP01-002')}`,
  )
  expect([page.tiles.length, page.widgetRowsSkipped]).toEqual([kept, 3 - kept])
})

describe('one tile', () => {
  // Several cases test the limits of a search. A price 4000 spaces away is out of reach, a price
  // after the next tile belongs to that one even if it is skipped, and a link closed before the
  // image doesn't count.
  test.each([
    [tile('OP01-001', '3 枚 1980 円 在庫: 2'), { priceJpy: 1980, stockText: 'in_stock' }],
    [tile('OP01-001', '在庫あり 売 切'), { priceJpy: null, stockText: 'sold_out' }],
    [tile('OP01-001', '在庫 :\n× DON 在庫 :\n◯'), { stockText: 'sold_out' }],
    [tile('OP01-001', '在庫 :\n2 点 DON 在庫 :\n×'), { stockText: 'in_stock' }],
    [tile('OP01-001', `${' '.repeat(4000)}100円`), { priceJpy: null }],
    [tile('OP01-001', `<footer>${tile('OP01-002')}`), { priceJpy: null }],
    [tile('OP01-001', '', ' '), { cardNameJp: null }],
    ['<img alt=" OP01-001　SR x\n モンキー D ">', { cardNameJp: 'モンキー D' }],
    [
      `<a href="/old">x</a><A href='card/1'>\n<img data-src="/1.jpg" src="/2.jpg" alt="OP01-001 SR x">`,
      { imageUrl: 'https://shop.test/1.jpg', productUrl: 'https://shop.test/sell/card/1' },
    ],
    [
      '<a href="/old"><img src="/0.jpg"></A><img alt="OP01-001 SR x" src="/1.jpg">',
      { imageUrl: null, productUrl: null },
    ],
    [`<a href="/far">${' '.repeat(1200)}${tile('OP01-001')}`, { productUrl: null }],
  ])('is parsed (case %#)', (html, expected) => {
    // An array must match in length too, so this also proves that exactly one tile was found.
    expect(parse(header('SR') + html).tiles).toMatchObject([expected])
  })

  // These texts are no tile matches at all, so they don't count as skipped either.
  test.each(['OP01-001 SR', 'op01-001 SR x', 'OP01-0011 SR x', 'GD01-001 SR x', 'OP01-001 SR x\ny\nz'])(
    'is not recognized in %j',
    (text) =>
      expect(parse(`${header('SR')}<img alt="${text}">`)).toMatchObject({ tiles: [], widgetRowsSkipped: 0 }),
  )
})

test('Gundam knows only its own headers and codes', () => {
  // An `<h2>` is no header in this grammar, so GD01-001 precedes the first header and is the one
  // skipped tile. The last two codes don't match and aren't counted.
  const html = `<h2>R</h2>${tile('GD01-001')}${header('LR+')}${tile('GD01-002')}${tile('EB01-001')}${tile('GDP-001')}${tile('OP01-001')}`
  expect(parseYuyuteiHtml(GUNDAM_PAGES, html, PAGE)).toMatchObject({
    tiles: [{ cardCode: 'GD01-002', raritySection: 'LR+' }, { cardCode: 'EB01-001' }],
    widgetRowsSkipped: 1,
  })
  expect(['ＬＲ＋＋', 'r (パラレル)', 'パラレル'].map(classifyGundamRarity)).toEqual(['LR++', 'R', null])
})

test('a free text gives its first amount above 0', () => {
  expect(['1,980円', '0円', '円'].map(normalizeJpyPrice)).toEqual([1980, null, null])
})
