/*
 * Checks the path of a batch from pasted text to report and files, and the verdict that a batch is
 * fully simulated. `reportOn` turns short strings into looked-up decks that share one table of
 * made-up cards, so no card has to be looked up. The expected figures follow from the cards and
 * copies that each string names.
 */
import { expect, test } from 'vitest'
import { DRAWS, UNREADABLE } from '@/lib/audits/effect-coverage/test-data/catalog'
import { card } from '@/lib/decks/test-data/cards'
import type { NormalizedCard } from '@/lib/dozad-cards'
import type { CardLookups } from '@/lib/one-piece-cards'
import { parseBatchText } from './batch-text'
import { buildMetaReport, isFullySimulated } from './meta-report'
import { META_REPORT_FILES } from './meta-report-files'

const found = (
  code: string,
  fields: Partial<NormalizedCard>,
  status: 'matched' | 'needs_review' = 'matched',
) => ({ rawName: code, code, status, card: card(code, fields), candidates: [] })

/**
 * `HALF` has one block that is read and one that isn't, `ROUGH` is read but keeps an unresolved
 * choice, and neither block of `BAD` is read. The key `BAD,` leads to the same card as `BAD`, to
 * test that two spellings of a card are merged in the plan.
 */
const lookups: CardLookups = {
  LEADER: found('LEADER', { type: 'Leader', effect: UNREADABLE }),
  GOOD: found('GOOD', { effect: DRAWS }),
  HALF: found('HALF', { name: 'Mr. "3"', effect: `${DRAWS} [Trigger] Dance.` }),
  ROUGH: found('ROUGH', { effect: `${DRAWS} Then, choose a dance.` }),
  BAD: found('BAD', { effect: `${UNREADABLE} [On K.O.] Dance.` }),
  'BAD,': found('BAD', { effect: `${UNREADABLE} [On K.O.] Dance.` }),
  KEYWORD: found('KEYWORD', { effect: '[Blocker]' }),
  VANILLA: found('VANILLA', {}),
  UNSURE: found('UNSURE', { effect: DRAWS }, 'needs_review'),
}

/** Each deck is a string: its name, then its codes, separated by spaces. */
function reportOn(...decks: string[]) {
  const batch = decks.map((words) => {
    const [name = '', ...cardCodes] = words.split(' ')
    return { deck: { name, cardCodes }, lookups }
  })
  return buildMetaReport(batch, ' Top  16 ', new Date(0))
}

test('every line of a batch is one copy', () => {
  // `4 x ` is dropped as a leading number, but `4x` with no space after it stays part of the code.
  // The lone `#` opens Deck 2, since the lines before any header already opened Deck 1.
  expect(parseBatchText('4 x op01-001 Zoro\r\nOP01-001 x4\n4xOP01-001\n\n## Red Zoro\n#\n 2 a')).toEqual([
    { name: 'Deck 1', cardCodes: ['OP01-001', 'OP01-001', '4XOP01-001'] },
    { name: 'Red Zoro', cardCodes: [] },
    { name: 'Deck 2', cardCodes: ['A'] },
  ])
})

test('coverage counts cards, confidence counts copies, and missing codes weigh nothing', () => {
  const [deck, empty] = reportOn('A GOOD GOOD HALF BAD, KEYWORD VANILLA UNSURE UNSURE constructor', 'B').decks
  // Coverage is (1 + 1/2) / 3 = 50%. Five copies have text: GOOD adds 2, HALF 0.5, BAD 0 and
  // KEYWORD 1, so the confidence is 3.5 / 5 = 70%. `constructor` exists on plain objects by
  // inheritance and must still count as missing.
  expect(deck).toMatchObject({
    supported: 1,
    partial: 1,
    unsupported: 1,
    noEffect: 2,
    invalidCodes: ['UNSURE', 'constructor'],
    coveragePct: 50,
    confidence: 70,
    confidenceLabel: 'Low',
    hasLeader: false,
    deckSizeWarning: 'Only 9 cards (expected ~51 incl. leader)',
  })
  expect(empty).toMatchObject({ coveragePct: 0, confidence: 0, deckSizeWarning: null })
})

test('the plan ranks cards by their use in the decks, and its file is named after the batch', () => {
  // The two decks named A count as one, so `ROUGH` has one deck and two copies and stays P3. `BAD`
  // reaches the four copies for P2 only together with `BAD,`.
  const report = reportOn('A ROUGH HALF BAD BAD BAD BAD,', 'A ROUGH', 'B HALF LEADER')
  const [csv, markdown] = META_REPORT_FILES.map((file) => file.write(report))
  expect(META_REPORT_FILES[0]!.name(report)).toBe('Top_16')
  expect(csv).toMatchInlineSnapshot(`
    "Priority,CardCode,CardName,Category,Problem,DecksUsing,TotalCopies,IsLeader,SuggestedFix
    P1,LEADER,"Nami",Effect automation,"No parser pattern matched this clause.",1,1,true,Add parser pattern + step kind
    P2,HALF,"Mr. ""3""",Timing,"Trigger timing block not automated by resolver.",2,2,false,Implement timing block handler
    P2,BAD,"Nami",Effect automation,"Action clause not matched by any pattern.",1,4,false,Add parser pattern + step kind
    P3,ROUGH,"Nami",Targeting,"Targeting / selection clause partially recognized.",1,2,false,Extend target filter parser"
  `)
  // The average is (37.5 + 100 + 25) / 3, rounded to 54.2. A and B tie at 25% confidence, and the
  // earlier deck is named. The time is replaced so that the snapshot doesn't depend on its format.
  expect(markdown?.replace(/^_.*_$/m, '_time_').split('\n')).toMatchInlineSnapshot(`
    [
      "# Meta Deck Coverage Report — Top  16",
      "_time_",
      "",
      "**Decks scanned:** 3  ",
      "**Average coverage:** 54.2%  ",
      "**Lowest confidence deck:** A",
      "",
      "## Per-deck summary",
      "| Deck | Cards | Supported | Partial | Unsupported | Coverage | Confidence |",
      "|---|---|---|---|---|---|---|",
      "| A | 6 | 1 | 1 | 2 | 37.5% | 25% (Low) |",
      "| A | 1 | 1 | 0 | 0 | 100% | 100% (High) |",
      "| B | 2 | 0 | 1 | 1 | 25% | 25% (Low) |",
      "",
      "## Repair Plan — priority order",
      "### P1 (1)",
      "- **LEADER** Nami — _Effect automation_ — No parser pattern matched this clause. (decks: 1, copies: 1)",
      "",
      "### P2 (2)",
      "- **HALF** Mr. "3" — _Timing_ — Trigger timing block not automated by resolver. (decks: 2, copies: 2)",
      "- **BAD** Nami — _Effect automation_ — Action clause not matched by any pattern. (decks: 1, copies: 4)",
      "",
      "### P3 (1)",
      "- **ROUGH** Nami — _Targeting_ — Targeting / selection clause partially recognized. (decks: 1, copies: 2)",
      "",
    ]
  `)
})

// The last two decks have no issues, but one has a missing card and the other has no effect that
// was read.
test.each([
  ['A GOOD VANILLA', true],
  ['A GOOD UNSURE', false],
  ['A VANILLA', false],
])('"%s" is fully simulated: %s', (deck, verdict) => {
  expect(isFullySimulated(reportOn(deck))).toBe(verdict)
})
