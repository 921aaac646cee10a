/*
 * Follows a shop page from download to stored prices: a sync fetches the page of one set, parses
 * its tiles, matches them to cards and replaces the stored rows. The tests steer the mock shop
 * with drawn pages or faults, then compare price rows, history, the set's own record and the log
 * of runs. Most failure tests sync twice, first to create good prices and then to show that a bad
 * page or a refused query leaves them alone. The last test adds the manual mappings between tiles
 * and cards.
 */
import { describe, expect, test } from 'vitest'
import { fetchPricesForCard } from '@/lib/catalogue/price-pages/yuyutei-prices.server'
import { GUNDAM_SHOP, ONE_PIECE_SHOP } from '@/lib/providers/yuyutei/games'
import {
  deleteMapping,
  readMappingWorkspace,
  saveMapping,
} from '@/lib/providers/yuyutei/mapping-workspace.server'
import { deleteSet, listSets, saveSet, syncSet } from '@/lib/providers/yuyutei/registry.server'
import { fetchYuyuteiPage, isAllowedYuyuteiUrl } from '@/lib/providers/yuyutei/shop.server'
import { startShop } from './shop-backend'

const { shop, sql, count, adminId, answerWith, without } = await startShop()
const OP01 = { setCode: 'OP01', url: 'https://yuyu-tei.jp/sell/opc/s/op01' }
const sync = () => syncSet(ONE_PIECE_SHOP, OP01, adminId)
/**
 * Works for numbers 1 to 9, since the code has two fixed zeros. A null price draws a tile without
 * one.
 */
const tile = (number: number, yen: number | null) => ({
  code: `OP01-00${number}`,
  section: 'R',
  name: 'ゾロ',
  yen,
})
const readPrices = () => sql('select * from op_yuyutei_prices order by card_id, rarity_section')
const readSet = async () => (await listSets(ONE_PIECE_SHOP)).sets[0]!
/**
 * An array in a template is joined by commas, which gives a Postgres array literal such as
 * '{OP01-001,OP01-004}'.
 */
const addCards = (...codes: string[]) =>
  sql(`insert into dozad_cards (code, name, type) select unnest('{${codes}}'::text[]), 'Zoro', 'CHARACTER'`)

test('a sync writes only what changed, and gives every priced tile its point of history', async () => {
  await addCards('OP01-001', 'OP01-004')
  // Saved with a name and switched off, so that the end of the test can tell what a sync keeps and
  // what it changes.
  await saveSet(ONE_PIECE_SHOP, { ...OP01, setName: 'Romance Dawn', isActive: false })
  await answerWith([tile(1, 100), tile(2, 200), tile(3, 300)])
  await sync()
  const [untouched] = await readPrices()

  // Against the first page, tile 1 is the same, tile 2 has a new price and a second print at 0
  // yen, tile 3 is gone and tile 4 has no price. Both prints of tile 2 are unmatched, as that card
  // was never added.
  await answerWith([tile(1, 100), tile(2, 250), tile(2, 0), tile(4, null)])
  expect(await sync()).toMatchObject({
    ok: true,
    imported: 4,
    unmatched: 2,
    variantRowsPreserved: 1,
    distinctCardCodes: 3,
  })
  // The whole row is compared, so even rewriting it with equal prices would show if that touched a
  // timestamp.
  expect((await readPrices())[0]).toEqual(untouched)
  // A price of 0 is kept as a price; only null counts as missing.
  expect(await sql('select card_id, price_jpy, sync_status from op_yuyutei_prices order by 1, 2')).toEqual([
    { card_id: 'OP01-001', price_jpy: 100, sync_status: 'matched' },
    { card_id: 'OP01-002', price_jpy: 0, sync_status: 'unmatched' },
    { card_id: 'OP01-002', price_jpy: 250, sync_status: 'unmatched' },
    { card_id: 'OP01-004', price_jpy: null, sync_status: 'missing_price' },
  ])
  // Three points from the first sync and two from the second, whose four tiles include one at 0
  // yen and one without a price.
  expect(await count('op_yuyutei_price_history')).toBe(3 + 2)

  const set = await readSet()
  // The sync got no name and kept the stored one, but it switched the set on.
  expect(set).toMatchObject({
    set_name: 'Romance Dawn',
    is_active: true,
    last_imported: 4,
    last_widget_rows_skipped: 1,
  })
  // Deleting a set takes away its registration and leaves its four price rows.
  await deleteSet(ONE_PIECE_SHOP, set.id)
  expect(await listSets(ONE_PIECE_SHOP)).toEqual({ sets: [], totalPricesStored: 4 })
})

test('parallel Gundam prints are recognised, and two concurrent syncs store each tile once', async () => {
  const page = { setCode: 'GD01', url: 'https://yuyu-tei.jp/sell/gcg/s/gd01' }
  // Both runs replace the same 30 rows at once. If they did not wait for each other or share a
  // key, the table could end up with 60.
  const both = await Promise.all([1, 2].map(() => syncSet(GUNDAM_SHOP, page, adminId)))
  expect(both).toMatchObject([1, 2].map(() => ({ ok: true, imported: 30, unmatched: 0 })))
  expect(await count('gundam_yuyutei_prices')).toBe(30)
  expect(await count(`gundam_yuyutei_prices where is_parallel and rarity_normalized = 'LR+'`)).toBe(6)
  expect(await count('op_yuyutei_price_history')).toBe(0)
})

describe('the last good prices stay', () => {
  // The first sync stores 30 rows. An error, a broken connection, a redirect to another host and a
  // page without tiles count as errors; 14 tiles are fewer than half of 30 and count as a partial
  // failure.
  test.each([
    [{ answer: { status: 503 } }, 'error', 'Upstream responded 503'],
    [{ line: 'cut' as const }, 'error', 'The page broke off before its end'],
    [
      { answer: { status: 302, headers: { location: 'http://127.0.0.1/' } } },
      'error',
      'Only yuyu-tei.jp URLs are allowed.',
    ],
    [{ pageSize: 0 }, 'error', 'Parse returned 0 tiles; last-known-good (30 rows) preserved'],
    [
      { pageSize: 14 },
      'partial_failure',
      'Suspect partial fetch: parsed 14 rows vs last-known-good 30; previous public data preserved',
    ],
  ])('when the shop responds with %j', async (fault, status, error) => {
    await sync()
    const [prices, set] = [await readPrices(), await readSet()]
    await shop.addFault({ when: [], ...fault })
    expect(await sync()).toMatchObject({ ok: false, error, imported: 0 })
    expect(await readPrices()).toEqual(prices)
    // A failed sync may change these three fields of the set and no others, so the time and counts
    // of the last good one stay readable.
    expect(await readSet()).toEqual({
      ...set,
      last_attempted_sync_at: expect.any(String),
      last_sync_status: status,
      last_error: error,
    })
    expect(
      await count(`op_yuyutei_sync_runs where status = '${status}' and error_message = '${error}'`),
    ).toBe(1)
    // These are the points of the first sync; the failed one adds none.
    expect(await count('op_yuyutei_price_history')).toBe(30)
  })

  // Each row takes one right from the server, and the last column is the number of runs then
  // logged as errors.
  test.each([
    ['select on op_yuyutei_sets', /permission denied/, 1],
    ['select on dozad_cards', /permission denied/, 1],
    ['select on op_yuyutei_prices', /permission denied/, 1],
    ['insert on op_yuyutei_prices', /^Insert failed \(1 rows rejected\); previous public data preserved$/, 2],
  ])('when the server lacks %s', async (right, error, failedRuns) => {
    await answerWith([tile(1, 100)])
    await sync()
    const prices = await readPrices()
    // A tile with a new code forces an insert and would drop the old row. The old one must survive
    // if the insert is refused.
    await answerWith([tile(2, 200)])
    // A refused query comes back as the error of the result; the sync does not throw.
    expect((await without(right, sync)).error).toMatch(error)
    expect(await readPrices()).toEqual(prices)
    expect(await count(`op_yuyutei_sync_runs where status = 'error'`)).toBe(failedRuns)
  })

  test('unless the new page has at least half as many', async () => {
    await sync()
    // Exactly half of 30, the smallest page that still replaces the stored rows.
    await shop.addFault({ when: [], pageSize: 15 })
    expect(await sync()).toMatchObject({ ok: true, imported: 15 })
    expect(await count('op_yuyutei_prices')).toBe(15)
  })
})

test('only URLs of the shop are requested', async () => {
  const allowed = ['HTTP://WWW.YUYU-TEI.JP:8080/x', 'https://yuyutei.jp']
  const refused = [
    'https://img.yuyu-tei.jp',
    'https://notyuyu-tei.jp',
    'https://yuyu-tei.jp@x.test',
    'ftp://yuyu-tei.jp',
    'x',
  ]
  // Filtering keeps the order, so one comparison covers both lists.
  expect([...allowed, ...refused].filter(isAllowedYuyuteiUrl)).toEqual(allowed)
  await expect(syncSet(ONE_PIECE_SHOP, { ...OP01, url: shop.url }, adminId)).rejects.toThrow(
    'Only yuyu-tei.jp',
  )
  // The refusal comes before anything is saved or requested.
  expect([await count('op_yuyutei_sets'), await shop.listRequests()]).toEqual([0, []])

  // A relative redirect stays on the shop and is followed.
  await shop.addFault({ when: ['/old'], answer: { status: 301, headers: { location: '/sell/opc/s/op02' } } })
  expect(await fetchYuyuteiPage('https://yuyu-tei.jp/old')).toContain('OP02-001')
})

test('a mapping belongs to one tile of one card, and outlives its price row', async () => {
  // OP01-0010 starts with OP01-001 but is a different card, so it must not appear among the
  // variants below.
  await addCards('OP01-001', 'OP01-001_P1', 'OP01-001_P2', 'OP01-0010', 'OP01-005_P1')
  await sync()
  // The parallel print comes first in the tiles. Asking with a variant code in lower case finds
  // the tiles of its base card.
  const parallelOf = async (code: string) => (await readMappingWorkspace(code)).tiles[0]!
  const { price_row_id } = await parallelOf('op01-001_p2')
  await expect(saveMapping(price_row_id, 'op01-999', adminId)).rejects.toThrow(
    'Holvane card not found: OP01-999',
  )
  // The admin's id is a real id that belongs to no price row.
  await expect(saveMapping(adminId, 'OP01-001', adminId)).rejects.toThrow('Yuyutei price row not found')

  await saveMapping(price_row_id, 'OP01-001_P1', adminId)
  // A second mapping for the same tile replaces the first, so the workspace later shows _P2.
  const { id } = await saveMapping(price_row_id, 'op01-001_p2', adminId)
  await saveMapping((await parallelOf('OP01-005')).price_row_id, 'OP01-005_P1', adminId)
  // The next sync creates new price rows. The mapping is found again because it does not depend on
  // the id of the old row.
  await sql('delete from op_yuyutei_prices')
  await sync()
  expect(await readMappingWorkspace('OP01-001')).toMatchObject({
    variants: [{ code: 'OP01-001' }, { code: 'OP01-001_P1' }, { code: 'OP01-001_P2' }],
    tiles: [
      { rarity_section: 'P-SR', mapping: { id, holvane_card_id: 'OP01-001_P2' }, suggestion: null },
      { rarity_section: 'SR', mapping: null, suggestion: { holvane_card_id: 'OP01-001' } },
    ],
  })
  // The underscore must be taken literally; as a wildcard it would match OP01-001.
  expect((await readMappingWorkspace('OP01-00_')).variants).toEqual([])

  await deleteMapping(id)
  // Without its mapping the parallel tile falls back to the base card, which then has two prices.
  // The mapping of OP01-005 was not touched.
  expect(await fetchPricesForCard('OP01-001')).toHaveLength(2)
  expect(await fetchPricesForCard('OP01-005_P1')).toHaveLength(1)
})
