import { expect, test } from 'vitest'
import type { Tables } from '@/lib/backend/database-types'
import { dozadCardToNormalized } from '@/lib/dozad-cards'
import { importCardRange } from '@/lib/providers/catalogue-imports/one-piece/set-backfill.server'
import { measureSets } from '@/lib/providers/catalogue-imports/one-piece/set-coverage'
import { importStarterDeck } from '@/lib/providers/catalogue-imports/one-piece/starter-backfill.server'
import { assignVariantCodes } from '@/lib/providers/catalogue-imports/one-piece/variant-codes'
import { targetEligibility } from '@/lib/simulator/effect-text/target-filter'
import { cardApiMock } from '../../../../local-backend/providers/card-api.ts'
import { publisherMock } from '../../../../local-backend/providers/publisher.ts'
import { openCatalogues, playSource } from './catalogue-backend.ts'

const market = await openCatalogues()
const api = await playSource(cardApiMock)
const publisher = await playSource(publisherMock)
const callAs = (userId: string) => ({ supabase: market.clientFor(userId), userId })
const admin = callAs(market.admin)
const readCards = () => market.asOwner('select * from dozad_cards order by code')

test.each([
  [
    ['SP', 'L', 'L'],
    ['X-1', 'X-1_L', 'X-1_SP'],
  ],
  [
    ['SR', 'SR', 'SR'],
    ['X-1', 'X-1_SR', 'X-1_SR_2'],
  ],
  [
    [null, null, null],
    ['X-1', 'X-1_V2', 'X-1_V3'],
  ],
  [
    ['Manga SP', 'SP CARD', 'P'],
    ['X-1', 'X-1_SP_CARD', 'X-1_MANGA_SP'],
  ],
])('printings of the rarities %j are %j', (rarities, codes) => {
  const printings = rarities.map((rarity) => ({ code: 'X-1', rarity, image_url: null }))
  expect(assignVariantCodes(printings).map(({ code }) => code)).toEqual(codes)
})

test('a run of numbers goes on past a failing code and keeps our copy of an image', async () => {
  await market.asOwner(
    `insert into dozad_cards (code, name, holvane_image_url) values ('OP90-002', 'Old', 'ours')`,
  )
  const card = { card_name: 'Nami', rarity: 'R', card_cost: 'NULL', card_family: 'A / /B' }
  const body = [
    { ...card, card_image: '/b.png' },
    { ...card, card_image: '/a.png' },
    { ...card, card_set_id: 'OP90-0020' },
    { card_name: 'null' },
  ]
  await api.addFault({ when: ['OP90-001'], answer: { status: 500 } })
  await api.addFault({ when: ['OP90-002'], answer: { body } })

  expect(await importCardRange({ setCode: 'op90', fromNumber: 1, toNumber: 500 }, admin)).toEqual({
    setCode: 'OP90',
    attempted: 160,
    imported: 2,
    notFound: 158,
    errors: 1,
    errorSamples: ['OP90-001: DOZAD API 500 for OP90-001'],
    importedSamples: ['OP90-002', 'OP90-002_R'],
  })
  expect((await readCards())[0]).toMatchObject({
    name: 'Nami',
    set_code: 'OP90',
    cost: null,
    traits: ['A', 'B'],
    image_url: `${api.url}/a.png`,
    holvane_image_url: 'ours',
    created_by: market.admin,
  })
})

test('the plain printing keeps the code, and a Leader its Life', async () => {
  const leader = { card_set_id: 'OP14-020', set_id: 'OP14-EB04', rarity: 'L', card_cost: null, life: '5' }
  const body = [
    {
      ...leader,
      card_name: 'Dracule Mihawk (020) (Alternate Art)',
      card_image_id: 'OP14-020_p1',
      card_image: '/OP14-020_p1_IdEefPK.jpg',
    },
    {
      ...leader,
      card_name: 'Dracule Mihawk - OP14-20',
      card_image_id: 'OP14-020',
      card_image: '/OP14-020_rldSh09.jpg',
    },
  ]
  await api.addFault({ when: ['OP14-020'], answer: { body } })
  await importCardRange({ setCode: 'OP14', fromNumber: 20, toNumber: 20 }, admin)
  expect(await readCards()).toMatchObject([
    { code: 'OP14-020', name: 'Dracule Mihawk', set_code: 'OP-14', cost: 5 },
    { code: 'OP14-020_L', name: 'Dracule Mihawk (Alternate Art)' },
  ])
})

test('promos are imported like a set', async () => {
  await importCardRange({ setCode: 'P', fromNumber: 1, toNumber: 1 }, admin)
  expect((await readCards())[0]).toMatchObject({ code: 'P-001', set_code: 'P', rarity: 'P' })
})

test('an import keeps values that it lacks, and fills in unseparated traits only if none exist', async () => {
  await market.asOwner(`insert into dozad_cards (code, name, traits, keywords, trigger_text, cost)
    values ('OP90-001', 'Old', '{Heart Pirates,Supernovas}', '{Blocker}', 'Draw 1 card.', 3)`)
  const sub_types = 'Heart Pirates Supernovas'
  for (const code of ['OP90-001', 'OP90-002']) {
    await api.addFault({
      when: [code],
      answer: { body: [{ card_name: 'Law', card_cost: 'NULL', sub_types }] },
    })
  }
  await importCardRange({ setCode: 'OP90', fromNumber: 1, toNumber: 2 }, admin)

  const [known, added] = (await readCards()) as Tables<'dozad_cards'>[]
  expect(known).toMatchObject({
    name: 'Law',
    traits: ['Heart Pirates', 'Supernovas'],
    keywords: ['Blocker'],
    trigger_text: 'Draw 1 card.',
    cost: 3,
  })
  const { family } = dozadCardToNormalized(added!)
  expect(targetEligibility({ family }, { subtype: 'Supernovas' })).toEqual({ ok: true })
})

test('a starter deck is read from the publisher’s page', async () => {
  expect(await importStarterDeck('st90', admin)).toMatchObject({ setCode: 'ST90', attempted: 3, imported: 3 })
  expect(await readCards()).toMatchObject([
    {
      type: 'LEADER',
      rarity: 'L',
      cost: 5,
      counter: null,
      effect: null,
      traits: ['Mock Crew', 'East Blue'],
    },
    { image_url: `${publisher.url}/images/cardlist/card/ST90-002.png`, source: 'bandai_starter' },
    { effect: '[Blocker] [On Play] Draw 1 card.', power: 5000 },
  ])
})

test('a complete card is not given up for one without a picture', async () => {
  await importStarterDeck('ST90', admin)
  const block = (id: string, name: string) =>
    `<dl class="modalCol" id="${id}"><div class="cardName">${name}</div></dl>`
  const body =
    block('ST90-002', 'A &amp; B') +
    block('ST90-003', 'Bare') +
    block('ST90-004', ' ') +
    block('OP01-001', 'Reprint')
  await publisher.addFault({ when: [], answer: { body } })
  expect(await importStarterDeck('ST90', admin)).toMatchObject({
    attempted: 2,
    importedSamples: ['ST90-002'],
    skippedSamples: ['ST90-003'],
  })
  expect((await readCards()).map((card) => card.name)).toEqual(['Harbour Captain', 'A & B', 'Lookout'])
})

test.each([
  ['ST90', { answer: { status: 404 } }, { missing: 1, failed: 0 }],
  [
    'ST90',
    { answer: { status: 503 } },
    { failed: 1, errorSamples: ['fetch ST90: Bandai HTTP 503 for ST90'] },
  ],
  ['ST90', { line: 'cut' as const }, { failed: 1, missing: 0 }],
  ['ST00', {}, { errorSamples: ['fetch ST00: Not a starter deck set: ST00'] }],
])('%s with %j writes nothing', async (deck, fault, report) => {
  await publisher.addFault({ when: [], ...fault })
  expect(await importStarterDeck(deck, admin)).toMatchObject(report)
  expect(await readCards()).toEqual([])
})

test('the table refuses a moderator’s rows, and the report counts them', async () => {
  expect(await importStarterDeck('ST90', callAs(market.moderator))).toMatchObject({
    imported: 0,
    failed: 3,
    errorSamples: [expect.stringMatching(/^chunk 0: /)],
  })
})

test('gaps are counted in every set but the sparse ones', () => {
  const codes = ['OP01-001', 'OP01-001_P1', 'OP01-002', 'OP01-005', 'P-090', 'EB01-999999999', 'EB01-X']
  const [extra, booster, promos] = measureSets(codes.map((code) => ({ code, image_url: null, rarity: 'C' })))
  expect(booster).toMatchObject({
    rows: 4,
    uniqueCards: 3,
    duplicateCount: 1,
    missingNumbers: [3, 4],
    missingCount: 2,
  })
  expect(promos).toMatchObject({ sparse: true, missingNumbers: [], missingCount: 0 })
  expect([extra!.missingNumbers.length, extra!.missingCount]).toEqual([50, 999_999_998])
})
