/*
 * Tests a coverage scan from the single card to the downloaded files. Effect texts go to
 * `classifyCard` directly, or as a catalogue through `buildScan` and then `readScan`, with `ROW`
 * standing in for the columns that the scan itself doesn't provide. Some tests also pass the scan
 * through `savePayloadSchema`, to show that it can be stored.
 */
import { expect, test, vi } from 'vitest'
import * as timingBlocks from '@/lib/simulator/effect-text/timing-blocks'
import { coveragePctOf } from './accounting'
import { buildScan } from './build-scan'
import { classifyCard } from './classify-card'
import { SCAN_FILES } from './scan-files'
import { savePayloadSchema } from './scan-schema'
import { filterCards, NO_FILTERS, readScan } from './shown-scan'
import { catalogOf, DRAWS, KNOCKS_OUT, UNREADABLE } from './test-data/catalog'

const CHOOSES = '[On K.O.] Draw 1 card. Then, dance.'
/**
 * The time has microseconds and an offset, while the files below must show it as
 * `2026-01-31T08:15:02.123Z`.
 */
const ROW = { id: 'a1', scanned_at: '2026-01-31T08:15:02.123456+00:00', created_by: null, duration_ms: 9 }

// A card's status depends on all its clauses together: one automated and one unparsed clause make
// it "partial". Keywords count as "supported_keyword" only if nothing else follows them; with a
// reminder text, [Blocker] gives "none".
test.each([
  [DRAWS, 'fully', '1/1 clauses auto-resolved'],
  [KNOCKS_OUT, 'smart', 'All clauses auto-resolve at runtime when one legal target exists'],
  [
    `${KNOCKS_OUT} [Trigger] Draw 1 card.`,
    'smart',
    'Mix of auto and smart-auto clauses (runtime single-target collapse)',
  ],
  [CHOOSES, 'manual', 'All clauses parsed but require player choice'],
  [`${DRAWS} ${CHOOSES}`, 'partial', 'Mix of auto/smart and choice-required clauses'],
  [`${DRAWS} ${UNREADABLE}`, 'partial', '1/2 clauses automated, 1 unparsed'],
  [UNREADABLE, 'unsupported', '1/1 clauses have no parser pattern'],
  [
    '[Blocker] / [Counter −1000]',
    'supported_keyword',
    'Keyword-only effect ([Blocker] [Counter −1000]) — handled by keyword engine',
  ],
  ['[Blocker] (After your opponent attacks, you may rest this card.)', 'none', 'No recognized timing block'],
  ['[Rush: Character]', 'none', 'No recognized timing block'],
  ['[On Play]', 'none', 'No recognized timing block'],
])('%s is %s', (effect, status, reason) => {
  expect(classifyCard(catalogOf(effect).cards[0]!).result).toMatchObject({ status, reason })
})

test('the coverage weighs each status', () => {
  const counts = {
    fully_automated: 10,
    partial: 4,
    smart_auto: 4,
    supported_keyword: 2,
    choice_required: 5,
    unsupported: 5,
  }
  // The expected 56.7 matches (10 + 4 × 0.5 + 4 × 0.75 + 2) / 30, which leaves out the nine
  // leaders. With leaders alone there is nothing to weigh, and the result must be 0, not NaN.
  expect([coveragePctOf({ ...counts, leader_only: 9 }), coveragePctOf({ leader_only: 9 })]).toEqual([56.7, 0])
})

test('every card of the catalog is accounted for once, even one that makes the parser throw', () => {
  const catalog = catalogOf(
    DRAWS,
    { type: 'Leader', effect: DRAWS },
    {},
    { type: 'EVENT' },
    KNOCKS_OUT,
    CHOOSES,
    'Passive.',
    ...Array(4).fill(UNREADABLE),
  )
  // This card was left out before the scan, so it is in no other list, and the total has to be
  // raised by hand from 11 to 12. Its older category must be counted as `duplicate_print`.
  catalog.preScanAccounting.push({
    code: 'C1',
    name: 'Nami',
    category: 'skipped_intentional',
    reason: 'Twice',
  })
  catalog.totalAvailable++
  // Only the first call throws; later cards reach the real parser. The message exceeds the 300
  // characters that the schema allows for the reason of a skipped card or accounting entry, so
  // storing it there uncut would make the parse below fail.
  vi.spyOn(timingBlocks, 'readTimingBlocks').mockImplementationOnce(() => {
    throw new Error('x'.repeat(400))
  })
  // The inner `ROW` supplies the `duration_ms` that the schema requires. Parsing drops the row's
  // other columns, so the outer `ROW` adds them again.
  const scan = readScan({ ...ROW, ...savePayloadSchema.parse({ ...ROW, ...buildScan(catalog) }) })

  expect(scan).toMatchObject({
    isReconciled: true,
    cards_scanned: 11,
    manual: 2,
    unsupported: 5,
    coverage_pct: 10.7,
  })
  expect(scan.accounting).toMatchObject({
    total: 12,
    parse_failure: 1,
    leader_only: 1,
    vanilla_character: 1,
    no_effect_text: 1,
    duplicate_print: 1,
  })
  // This is "Passive.", the seventh card: the first four are only counted in the accounting. Its
  // status "none" is stored as "unsupported".
  expect(scan.cards[2]).toMatchObject({ status: 'unsupported', reason: 'No recognized timing block' })
  // Four cards, C8 to C11, lack the same family, but only three are kept as samples.
  expect(scan.missingFamilies).toEqual([
    {
      family: 'dance 2 times.',
      count: 4,
      samples: ['C8', 'C9', 'C10'].map((code) => `${code}: Dance 2 times.`),
    },
  ])
})

// The unreadable effect matters too: it puts the overlong code into a missing family's sample,
// which has a limit of its own.
test('a scan that contains overlong card texts can still be stored', () => {
  const long = 'X'.repeat(300)
  const catalog = catalogOf({
    code: long,
    name: long,
    set_code: long,
    color: long,
    type: long,
    effect: UNREADABLE,
  })
  const left = { code: long, name: long, reason: 'Gone' }
  catalog.skipped.push(left)
  catalog.preScanAccounting.push({ ...left, category: 'filtered_out' })
  // Comparing the error, not just `success`, makes a failure show which field broke its limit.
  expect(savePayloadSchema.safeParse({ ...ROW, ...buildScan(catalog) }).error).toBeUndefined()
})

test('a scan stored without its card accounting is readable, but never counts as reconciled', () => {
  const scan = readScan({ ...ROW, ...buildScan(catalogOf(DRAWS)), payload: {} })
  expect(scan).toMatchObject({ source: 'db', totalAvailable: 1, cards: [], isReconciled: false })
})

test('the files follow the filters, except for missing families and skipped cards', () => {
  const catalog = catalogOf({ name: 'Mr. "3"', effect: CHOOSES }, UNREADABLE, {
    effect: DRAWS,
    color: 'Blue',
  })
  catalog.skipped.push({ code: 'X', name: '(not found)', reason: 'Gone' })
  const scan = readScan({ ...ROW, ...buildScan(catalog) })
  // Only C1 passes both filters: C2 is red but has no matching family, and C3 draws cards but is
  // blue. The search also ignores case.
  const filtered = {
    ...scan,
    cards: filterCards(scan.cards, { ...NO_FILTERS, color: 'Red', search: 'DRAWc' }),
  }
  // The summary still counts the whole scan, so it says "Unsupported: 1" above an empty list of
  // unsupported cards.
  expect(SCAN_FILES.map((file) => file.write(filtered)).join('\n\n')).toMatchInlineSnapshot(`
    ""code","name","set","color","status","families","unknown_timings","reason"
    "C1","Mr. ""3""","OP-01","Red","manual","drawCards","","All clauses parsed but require player choice"

    # Effect Coverage Scan

    - Source: Current loaded cards
    - Scanned at: 2026-01-31T08:15:02.123Z
    - Cards available: 3
    - Cards scanned: 3
    - Cards skipped: 1
    - Duration: 9 ms
    - Coverage: 33.3%
    - Fully: 1, Partial: 0, Choice-Required: 1, Unsupported: 1

    ## Parsed — Choice Required (1)
    - **C1** Mr. "3" — All clauses parsed but require player choice

    ## Unsupported Cards (0)

    ## Missing Effect Families (1)
    - (1x) \`dance 2 times.\`

    ## Skipped Cards (1)
    - **X** (not found) — Gone"
  `)
})
