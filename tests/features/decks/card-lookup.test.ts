import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import { resolveImport } from '@/lib/decks/builder/import-list'
import { searchByCode } from '@/lib/decks/builder/search-by-code'
import { mergeAutoTags } from '@/lib/decks/hand-test/auto-tags'
import { saveCardOverride } from '@/lib/decks/lookup/card-overrides'
import { lookUpCard } from '@/lib/decks/lookup/look-up-card.server'
import { exportMissingCardsCSV, getMissingCardReport } from '@/lib/decks/lookup/missing-cards'
import { clearCardDbCache, fetchCard } from '@/lib/dozad-cards'
import { resolveDeck } from '@/lib/one-piece-cards'
import { startMock } from '../../../local-backend/providers/mock-provider.ts'
import { stubBrowserStorage } from '../../browser-storage.ts'

const getCardByCode = vi.hoisted(() => vi.fn())
vi.mock('@/lib/dozad-cards.functions', () => ({ getCardByCode }))
vi.mock('@/lib/one-piece-cards.functions', () => ({
  searchOnePieceCards: ({ data }: { data: { cardCode?: string } }) => lookUpCard(data),
}))

const EVENT = {
  name: 'Ours',
  type: 'EVENT',
  cost: 1,
  color: 'Red',
  power: null,
  counter: null,
  effect: null,
  traits: [],
  image_url: '/ours.png',
}
const PRINTING = {
  card_name: 'Theirs',
  card_cost: 'NULL',
  life: '4',
  card_power: ' 5000 ',
  card_text: 'K.O. it.',
  card_image: '/a.png',
}

const api = await startMock({
  settings: () => ({}),
  answer({ url }) {
    const code = url.split('/').at(-2)!
    const printing = { ...PRINTING, card_set_id: code, card_image_id: code }
    const parallel = { ...printing, card_name: 'Parallel', card_image_id: `${code}_p1` }
    if (code === 'OP01-404' || code === 'OP01-503')
      return new Response('', { status: Number(code.slice(-3)) })
    return Response.json(code === 'OP01-002' ? [parallel, printing] : [printing])
  },
})
process.env.DOZAD_BASE = api.url
afterAll(() => api.stop())

beforeEach(() => {
  stubBrowserStorage()
  clearCardDbCache()
  api.reset()
  vi.spyOn(console, 'warn').mockReturnValue()
  vi.spyOn(console, 'error').mockReturnValue()
  getCardByCode
    .mockReset()
    .mockImplementation(({ data: { code } }) => (code.endsWith('-100') ? { ...EVENT, code } : null))
})

test.each([
  [['Nami'], ['unknown'], 'no_codes'],
  [['ST01-001'], ['no_match'], 'no_codes'],
  [['ST01-100', 'OP01-001', 'op01-002 Law'], ['matched', 'matched', 'needs_review'], 'active'],
  [['OP01-404', 'OP01-503'], ['no_match', 'no_match'], 'partial'],
  [['P-001', 'OP01-503'], ['no_match', 'no_match'], 'unavailable'],
])('%j resolve as %j', async (names, statuses, dbStatus) => {
  const deck = await resolveDeck(names)
  expect([Object.values(deck.lookups).map(({ status }) => status), deck.dbStatus]).toEqual([
    statuses,
    dbStatus,
  ])
  expect(await api.listRequests('ST01')).toEqual([])
})

test('the card API fills what our row lacks, and a correction wins over both', async () => {
  saveCardOverride({ code: ' op02 100 ', name: 'Corrected' })
  const { lookups } = await resolveDeck(['OP01-100', 'OP01-001', 'OP02-100'])
  expect(Object.values(lookups).map(({ card }) => card)).toMatchObject([
    { name: 'Ours', cost: 1, power: 5000, image: '/ours.png' },
    { name: 'Theirs', cost: 4, image: `${api.url}/a.png` },
    { name: 'Corrected' },
  ])
  expect(mergeAutoTags({ 'op01-001': ['Brick'] }, lookups)).toEqual({
    'op01-100': ['Low Cost', 'Event', 'Removal'],
    'op01-001': ['Brick'],
  })
})

test('lookups are cached, including "no such card", but failures are not', async () => {
  for (const source of ['first', 'second']) await resolveDeck(['OP01-001', 'OP01-404', 'OP01-503'], source)
  expect(getCardByCode).toHaveBeenCalledTimes(3)
  expect((await api.listRequests()).map((path) => path.slice(-4, -1))).toEqual(['001', '404', '503', '503'])
  expect(getMissingCardReport().find(({ reason }) => reason === 'no_match')).toMatchObject({
    count: 2,
    sources: ['first', 'second'],
  })

  getCardByCode.mockRejectedValueOnce(new Error('Offline'))
  expect(await fetchCard('OP03-100')).toBeNull()
  expect(await fetchCard('op03 100')).toMatchObject({ name: 'Ours' })
})

test('an import tells cards that do not exist from those that could not be looked up', async () => {
  const title = 'Winner of the Treasure Cup in Manila by Ana'
  const entries = ['OP01-404', 'OP01-503', title].map((name) => ({ name, qty: 4 }))
  const { unknown } = await resolveImport(entries, [])
  expect(unknown.map(({ hasFailed }) => hasFailed)).toEqual([false, true, false])
  clearCardDbCache()
  getCardByCode.mockRejectedValue(new Error('Offline'))
  const offline = await resolveImport(entries, [])
  expect(offline.unknown.map(({ hasFailed }) => hasFailed)).toEqual([true, true, false])
})

test('a spreadsheet does not run an exported card name as a formula', async () => {
  await resolveDeck(['=SUM("a")'])
  expect(exportMissingCardsCSV()).toMatch(/,"no_code","'=SUM\(""a""\)"$/)
})

test.each([
  ['op01-100', 'Ours'],
  ['P-100', 'Ours'],
  ['OP01-001 Zoro', 'Theirs'],
  ['OP01-002', 'Theirs'],
  ['OP01-404', 'No match for that card code.'],
  ['OP01-503', 'DOZAD API responded 503'],
  ['OP01 001', 'Filtering local library.'],
])("the builder's search for %j shows %j", async (text, answer) => {
  const { cards, info } = await searchByCode(text)
  expect(cards[0]?.name ?? info).toContain(answer)
})
