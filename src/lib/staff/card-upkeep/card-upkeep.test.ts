/*
 * Tests card upkeep against a catalogue held in memory: the mocked server functions read and write
 * `catalogue.rows`, and the browser's storage is stubbed. Modules that aren't mocked run their
 * real code down to that boundary. The catalogue is emptied and brought back up before each test,
 * so every test stores the rows it needs.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { ST07_METADATA } from '@/data/starter-decks/st07-metadata'
import { cardSchema } from '@/lib/catalogue/one-piece/card-schema'
import { getCardOverride, saveCardOverride } from '@/lib/decks/lookup/card-overrides'
import { lookupCache } from '@/lib/decks/lookup/lookup-cache'
import { recordMissingCard } from '@/lib/decks/lookup/missing-cards'
import { parseGuidedSteps } from '@/lib/simulator/effect-text/parse'
import { stubBrowserStorage } from '../../../../tests/browser-storage.ts'
import { findNumberErrors, toDraft } from './card-draft'
import { nameCardImage } from './card-picture'
import { buildDatabaseCoverage } from './database-coverage'
import { getActiveMissing, ignoreMissingCard } from './ignored-missing'
import { diagnoseLookup } from './lookup-diagnostic'
import { saveCard } from './save-card'
import { auditStarterSets } from './starter-audits'
import { seedSt07, seedStarterCards } from './starter-seeds'

type Data<Input> = { data: Input }

/**
 * Vitest moves `vi.mock` calls above the imports, so the object that their factories use must be
 * hoisted too. Setting `isDown` makes reading a single card throw.
 */
const catalogue = vi.hoisted(() => ({ rows: new Map<string, object>(), isDown: false }))

vi.mock('@/lib/dozad-cards.functions', () => ({
  async getCardByCode({ data }: Data<{ code: string }>) {
    // Throws instead of returning null, because null means that the card doesn't exist and would
    // let a save go on.
    if (catalogue.isDown) throw new Error('No connection')
    return catalogue.rows.get(data.code) ?? null
  },
  // Codes without a row are dropped by `flatMap`, so the answer can be shorter than the list of
  // codes.
  getCardsByCodes: async ({ data }: Data<{ codes: string[] }>) =>
    data.codes.flatMap((code) => catalogue.rows.get(code) ?? []),
  upsertCard: async ({ data }: Data<object>) => store(data),
}))
vi.mock('@/lib/dozad-missing-cards.functions', () => ({}))
vi.mock('@/lib/one-piece-cards.functions', () => ({
  // Every search finds a card, so the `Not found` expected for ST29-009 can't come from an empty
  // answer here.
  searchOnePieceCards: async () => ({ success: true, status: 'active', matches: [{ name: 'Theirs' }] }),
}))

function store(card: object) {
  // Parsing makes an invalid card throw, and the stored row is the schema's output instead of the
  // raw input.
  const row = cardSchema.parse(card)
  catalogue.rows.set(row.code, row)
  return row
}

beforeEach(() => {
  stubBrowserStorage()
  vi.spyOn(console, 'warn').mockReturnValue()
  catalogue.rows.clear()
  catalogue.isDown = false
})

const NAMI = { code: 'OP01-016', name: 'Nami', power: 2000, traits: ['Crew'], trigger_text: 'Draw.' }

// The draft leaves the power empty. In the first row the form was opened for the same card, so the
// empty field replaces 2000 with null. In the second, `openedFor` differs from the saved code, so
// empty fields are left out and 2000 stays.
test.each([
  ['OP01-016', null],
  ['', 2000],
])(
  'saving the form opened for "%s" stores the power %s, and keeps columns without a field',
  async (openedFor, power) => {
    store(NAMI)
    await saveCard({
      draft: toDraft({ code: 'OP01-016', name: 'Nami', cost: '0' }),
      source: 'manual',
      openedFor,
    })
    // The cost of 0 must arrive as a number and not be taken for an empty field. `dropsImageCopy`
    // is false because the draft has no picture.
    expect(catalogue.rows.get('OP01-016')).toMatchObject({ ...NAMI, power, cost: 0, dropsImageCopy: false })
    expect(getCardOverride('OP01-016')).toMatchObject({ power, cost: 0 })
  },
)

// In the first row the form holds the URL of the stored copy, so `storeDraft` puts the original
// `image_url` back and no picture counts as new. In the second the URL differs from both stored
// ones, so it replaces the original and the old copy is to be dropped.
test.each([
  ['https://ours.test/copy.png', 'https://theirs.test/a.png', false],
  ['https://theirs.test/b.png', 'https://theirs.test/b.png', true],
])('saving with the image %s stores the source image %s', async (imageUrl, image_url, dropsImageCopy) => {
  const pictures = { image_url: 'https://theirs.test/a.png', holvane_image_url: 'https://ours.test/copy.png' }
  // Written past `store`, so the row holds exactly these columns without going through the schema.
  catalogue.rows.set(NAMI.code, { ...NAMI, ...pictures })
  await saveCard({ draft: toDraft({ code: NAMI.code, name: 'Nami', imageUrl }), source: 'manual' })
  expect(catalogue.rows.get(NAMI.code)).toMatchObject({ image_url, dropsImageCopy })
})

test('nothing is saved while the stored card cannot be read', async () => {
  catalogue.isDown = true
  await expect(saveCard({ draft: toDraft({ code: 'A-1', name: 'A' }), source: 'ocr' })).rejects.toThrow(
    'No connection',
  )
  // `storeDraft` awaits the stored row before it writes, and the override is saved only after
  // that, so a failed read leaves both untouched.
  expect([catalogue.rows.size, getCardOverride('A-1')]).toEqual([0, null])
})

// The power is padded with spaces and must still pass, which leaves `cost` as the only key.
test.each(['21', '-1', '1.5', 'four'])('a cost of %s is refused at its field', (cost) => {
  expect(Object.keys(findNumberErrors(toDraft({ cost, power: ' 50000 ' })))).toEqual(['cost'])
})

// The code `../op06-106` is upper-cased and loses its dots and slash, leaving `OP06-106`.
test.each([
  ['card.PNG', 'OP06-106-7.png'],
  ['scan', 'OP06-106-7.scan'],
  ['a./', 'OP06-106-7.jpg'],
])('the file %s is stored as %s', (file, name) => expect(nameCardImage('../op06-106', file, 7)).toBe(name))

test('the coverage of this browser counts ignored codes too', () => {
  const answer = (status: string, card: object) => ({
    at: 0,
    result: { status, matches: [{ cardCode: 'op01-001', ...card }] } as never,
  })
  // Three active answers and one override are found and one code is missing: 4 of 5 is 80%. Images
  // a, b and c make 3 of 4, or 75%. The blank effect doesn't count, so effects make 2 of 4, or
  // 50%. The `no_matches` answer adds nothing.
  const answers = [
    answer('active', { image: 'a' }),
    answer('active', { imageUrl: 'b', effect: ' ' }),
    answer('active', { effect: 'Draw.' }),
    answer('no_matches', {}),
  ]
  lookupCache.write(new Map(answers.map((one, place) => [String(place), one])))
  saveCardOverride({ code: 'ST07-001', name: 'Linlin', imageUrl: 'c', effect: 'Draw.' })
  recordMissingCard({ code: 'OP02-001', rawName: 'Newgate', reason: 'no_match', source: 'test' })
  ignoreMissingCard('op02-001')

  expect(getActiveMissing()).toEqual([])
  expect(buildDatabaseCoverage()).toMatchObject({
    coveragePct: 80,
    withImagePct: 75,
    withEffectPct: 50,
    sets: [
      { family: 'OP', total: 3, missing: 1, coveragePct: 75 },
      { family: 'ST', total: 1, coveragePct: 100 },
    ],
  })
})

test.each([
  ['op01 016', 'Resolves via local override'],
  ['OP01-017', 'Resolves via backend'],
  ['OP01-018', 'Resolves via external API'],
  ['ST29-009', 'Not found'],
])('for %s the deck check of the diagnostic reports "%s"', async (code, detail) => {
  // OP01-016 is in the catalogue and among the overrides, so the first case also proves that the
  // override wins.
  store(NAMI)
  store({ ...NAMI, code: 'OP01-017' })
  saveCardOverride({ code: 'OP01-016', name: 'Mine' })
  // Index 3 is the `Playtest Board (resolveDeck)` row, so this test depends on the order of the
  // rows.
  expect((await diagnoseLookup(code))[3]).toMatchObject({ detail, ok: detail !== 'Not found' })
})

test('the seeds fill what is missing and leave an admin’s rows alone', async () => {
  const own = store({ code: 'ST07-015', name: 'Mine', type: 'EVENT', color: 'Yellow', cost: 0 })
  store({ code: 'ST07-002', name: 'Listed', rarity: 'C', source: 'bandai_starter' })
  expect(await seedStarterCards()).toMatchObject({ inserted: 59, skipped: 2 })
  expect(await seedSt07()).toEqual({ upserted: 16, preserved: 1 })

  // `store` puts a new object into the map on each write, so the same object here proves that
  // neither seed wrote this row.
  expect(catalogue.rows.get('ST07-015')).toBe(own)
  // The seed replaces the name and adds the power, but the rarity that was already stored
  // survives.
  expect(catalogue.rows.get('ST07-002')).toMatchObject({ name: 'Charlotte Anana', rarity: 'C', power: 1000 })
  const incomplete = (await auditStarterSets()).filter(({ missing }) => missing.length > 0)
  expect(incomplete.filter(({ code }) => code.startsWith('ST07'))).toEqual([])
})

test.each([
  [0, 'ActivateMain'],
  [2, 'OnPlay'],
  [14, 'ActivateMain'],
  [15, 'ActivateMain'],
] as const)('the parser reads the seeded effect of card %i', (place, timing) => {
  const kinds = parseGuidedSteps(ST07_METADATA[place]!.effect, timing).map((step) => step.kind)
  // An empty list would also pass the check for `raw`, so it is ruled out first.
  expect(kinds).not.toEqual([])
  expect(kinds).not.toContain('raw')
})
