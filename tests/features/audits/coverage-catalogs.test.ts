/*
 * Loads the three card catalogues of the coverage audit from a seeded backend and a mock of the
 * card API. The backend's own rows, the API's rows and the codes in saved decks overlap on
 * purpose, so the totals show whether each row ends up as a card or in the accounting.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import {
  loadBackendCatalog,
  loadFullCatalog,
  loadSavedDeckCatalog,
} from '@/lib/audits/effect-coverage/catalogs.server'
import { startMock } from '../../../local-backend/providers/mock-provider.ts'
import { openMarketplace } from '../../marketplace.ts'

const SET_CARDS = [
  {
    card_set_id: ' OP01-001 ',
    card_name: 'Zoro',
    set_id: '',
    set_name: 'Dawn',
    category: 'Leader',
    card_text: 'Theirs',
  },
  { card_set_id: 'OP01-001', card_name: 'Zoro (Parallel)' },
  { card_set_id: 'OP01-002', card_name: 'Law', card_color: 'Red', card_text: 'Theirs' },
  { card_set_id: ' ' },
]

const market = await openMarketplace()
const api = await startMock({
  settings: (url) => ({ DOZAD_BASE: url }),
  answer: ({ url }) =>
    Response.json(url.endsWith('/api/allSetCards/') ? SET_CARDS : [{ card_set_id: 'ST01-001' }]),
})
vi.stubEnv('DOZAD_BASE', api.url)
// The last test expects an empty list of requests, although the test before it makes some and sets
// a fault.
beforeEach(() => api.reset())
afterAll(() => Promise.all([market.stop(), api.stop()]))

const supabase = market.clientFor(market.admin)
await market.asOwner(`
  insert into dozad_cards (code, name, effect)
  values ('OP01-001', 'Roronoa Zoro', null), ('OP01-002', 'Law', '')
  union all select 'ZZ01-' || n, 'Ours', null from generate_series(1000, 2099) n`)

test("the backend's catalogue holds every row, past the first thousand", async () => {
  const { cards, totalAvailable } = await loadBackendCatalog(supabase)
  // Two named cards and the 1100 from 1000 to 2099 make 1102.
  expect([totalAvailable, cards.at(-1)?.code]).toEqual([1102, 'ZZ01-2099'])
})

test("the full catalogue merges our cards into the API's, and accounts for every row of both", async () => {
  const { cards, totalAvailable, skipped, preScanAccounting } = await loadFullCatalog(supabase)
  expect(cards.slice(0, 4)).toMatchObject([
    { code: 'OP01-001', name: 'Roronoa Zoro', set_code: null, type: 'Leader', effect: 'Theirs' },
    { code: 'OP01-002', color: 'Red', effect: '' },
    { code: 'ST01-001', name: 'ST01-001' },
    { code: 'ZZ01-1000' },
  ])
  expect(skipped).toEqual([
    { code: '(no code)', name: '(unknown)', reason: 'Missing card code in API payload' },
  ])
  expect(preScanAccounting.map(({ category }) => category)).toEqual(['duplicate_print', 'filtered_out'])
  // The API sends five rows: a duplicate print, one without a code and three cards, two of which
  // we hold as well. With our other 1100 cards that makes 1103, and the two rows set aside bring
  // the total to 1105.
  expect([totalAvailable, cards.length]).toEqual([1105, 1103])

  await api.addFault({ when: ['allSTCards'], answer: { status: 503 } })
  // One failing list rejects the whole load, so no partial catalogue is returned.
  await expect(loadFullCatalog(supabase)).rejects.toThrow('DOZAD /api/allSTCards/ → 503')
})

test("the saved decks' catalogue holds the code of every line of anybody's deck", async () => {
  expect(await loadSavedDeckCatalog(supabase)).toMatchObject({ cards: [], totalAvailable: 0 })
  expect(await api.listRequests()).toEqual([])

  // Five mentions give four codes: the leader repeats the first line in lower case, and the 4
  // before `ZZ01-1500` is not part of the code. Three are found, and `XX99-999` is accounted for.
  const deck = {
    deck_name: 'Mine',
    leader_code: 'op01-001',
    deck_json: { list: 'OP01-001\nst01-001\n4 ZZ01-1500\nXX99-999' },
  }
  await market.clientFor(market.buyer).from('saved_decks').insert(deck).throwOnError()
  expect(await loadSavedDeckCatalog(supabase)).toMatchObject({
    totalAvailable: 4,
    cards: [{ name: 'Roronoa Zoro', effect: 'Theirs' }, { code: 'ST01-001' }, { name: 'Ours' }],
    preScanAccounting: [{ code: 'XX99-999', name: '(not found)', category: 'filtered_out' }],
  })
})
