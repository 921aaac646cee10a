/*
 * Checks the reports about effect texts on tiny catalogs whose percentages can be worked out by
 * hand. The audited helper turns its arguments into cards numbered C1, C2 and so on, and its
 * result goes straight to an audit builder. Smaller functions that explain or normalize a text are
 * called directly, with tables of cases. Reports are compared with toMatchObject, which ignores
 * extra fields but requires arrays of the same length, so a list of expected rows also rules out
 * further ones.
 */
import { describe, expect, test } from 'vitest'
import { normalizeUnsupClause } from '../clause-signature'
import { audited, DRAWS, KNOCKS_OUT, UNREADABLE } from '../test-data/catalog'
import { timingBucketsForCard, timingBucketsForCardLegacy } from '../timing-buckets'
import { buildKeywordAudit } from './keyword-audit'
import { buildKeywordHeaderReclassAudit } from './keyword-header-reclass-audit'
import { buildKoAudit, explainKoShape } from './ko-audit'
import { buildPatternAudit, computeROI, type PatternAuditRow } from './pattern-audit'
import { buildRootCauseAudit } from './root-cause-audit'
import { buildTimingAudit } from './timing-audit'
import { buildTimingDetectionAudit } from './timing-detection-audit'
import { buildUnknownTimingAudit, classifyUnknownTiming } from './unknown-timing-audit'
import { buildUnsupportedAudit, categorizeUnsupported } from './unsupported-audit'

describe('patterns', () => {
  test('a card counts once per row; leaders and cards without text are left out', () => {
    const report = buildPatternAudit(
      audited(
        `${DRAWS} Draw 2 cards.`,
        { type: 'leader', effect: DRAWS },
        {},
        'This Character gains [Rush]',
        '[Blocker]',
      ),
    )
    // Five cards go in and three are scanned. The first has two draw clauses and still adds just 1
    // to its row.
    expect(report).toMatchObject({
      cardsScanned: 3,
      patterns: [{ patternName: 'DRAW_N', totalCards: 1, fully: 1, examples: ['C1 Nami'] }],
      unrecognized: [
        { patternName: 'UNRECOGNIZED_OTHER_CHARACTER', unsupported: 1 },
        { patternKey: 'OTHER_?', totalCards: 1, unsupported: 0, fully: 0 },
      ],
    })
  })

  test('suggested engines are ranked by their return on investment', () => {
    const row = (patternName: string, counts: object) =>
      ({ patternName, fully: 0, partial: 0, choice: 0, unsupported: 0, ...counts }) as PatternAuditRow
    // The rows are passed out of order, and C has no cards, to show that the result is sorted and
    // that an empty row gets no engine.
    const rows = [
      row('B', { totalCards: 5, unsupported: 5 }),
      row('A', { totalCards: 10, fully: 4, partial: 1, smart: 2, choice: 2, unsupported: 1 }),
      row('C', {}),
    ]
    // A comes first by its score, although B would gain more coverage.
    expect(computeROI(rows)).toMatchObject([
      { suggestedEngine: 'A_ENGINE', score: 30, coverageGain: 23.1 },
      { suggestedEngine: 'B_ENGINE', score: 25, coverageGain: 38.5 },
    ])
  })
})

describe('K.O. clauses', () => {
  test('are counted by shape, each explained by its first clause', () => {
    // Unlike pattern rows, shapes count clauses: costs 3 and 5 both become N, so one card gives a
    // count of 2 and is listed twice as an example. The explanation keeps the 3 of the first
    // clause.
    expect(buildKoAudit(audited(`${KNOCKS_OUT} ${KNOCKS_OUT.replace('3', '5')}`, 'K. O. it'))).toMatchObject({
      koCardsTotal: 1,
      shapes: [
        {
          shape: "ko. up to N of your opponent's characters with a cost of N or less",
          count: 2,
          examples: ['C1 Nami', 'C1 Nami'],
          whyChoice: 'Choice between multiple opp characters matching cost ≤ 3 (upTo=1)',
        },
      ],
    })
  })

  test.each([
    ['K.O. up to 99 Characters', 'Mass KO'],
    ['K.O. up to 1 of your Characters', 'one of YOUR characters'],
    ["K.O. up to 1 of your opponent's Leader or Character cards", "Targets opponent's Leader"],
    ['K.O. a Character with 5000 power or more', 'Pick 1 of'],
    ['K.O. up to 2 Characters', 'Pick up to 2 of'],
    ['K.O. your Stage', 'side=owner, upTo=1, filter={"cardType":"stage"}'],
  ])('%s', (clause, why) => {
    // The expected text is a fragment, so the rest of the explanation can change without breaking
    // the case.
    expect(explainKoShape(clause).why).toContain(why)
  })
})

describe('unsupported cards', () => {
  // One recognized timing is enough, even beside an unknown header. The last three cases differ in
  // how many clauses can be read: none, one of two, or all.
  test.each([
    ['[Your Turn] [Mystery]', 'Recognized timing — no resolver'],
    ["[On Your Opponent's Attack]", 'Unknown timing keyword'],
    ['Dance.', 'No recognized timing block'],
    ['[On Play]', 'Missing pattern family'],
    [UNREADABLE, 'Unrecognized clause shape'],
    [`${DRAWS} Dance.`, 'Multi-step parser failure'],
    [DRAWS, 'Unsupported action'],
  ])('%s: %s', (effect, reason) => {
    expect(categorizeUnsupported({ effect }).reason).toBe(reason)
  })

  // Numbers in the clause become N, but the header keeps its x1. Spellings of K.O. are unified,
  // and the signature is cut at 140 characters.
  test.each([
    ['[DON!! x1] Give 1 {Navy} card +2000 power.', '[don!! x1] give N {trait} card +Npower'],
    ['K. O all, k.o. up. ', 'ko all, ko. up.'],
    ['a'.repeat(200), 'a'.repeat(140)],
  ])('the signature of %s', (clause, signature) => {
    expect(normalizeUnsupClause(clause)).toBe(signature)
  })

  test('a signature counts its clauses, and takes the reason of its first card', () => {
    const report = buildUnsupportedAudit(
      audited(`${UNREADABLE} Dance 3 times.`, `${UNREADABLE} [Counter] Draw 1 card.`, '[Blocker]'),
    )
    // The first card has two clauses of this shape and the second has one, hence 3. The second
    // card's own reason is the multi-step one, yet the signature keeps the reason it got first.
    expect(report).toMatchObject({
      unsupportedCardsTotal: 2,
      reasons: [{ reason: 'Unrecognized clause shape' }, { reason: 'Multi-step parser failure' }],
      topSignatures: [
        {
          signature: 'dance N times',
          count: 3,
          reason: 'Unrecognized clause shape',
          sample: 'Dance 2 times',
        },
      ],
    })
  })

  // DRAWS is the one supported card of the four. Two of the three unsupported cards make 66.7
  // percent, and two of all four make a gain of 50.
  test('a root cause has the whole text as its signature if every clause is matched', () => {
    expect(
      buildRootCauseAudit(audited('A card with [Trigger].', 'Dance.', 'A trigger.', DRAWS)).rows,
    ).toMatchObject([
      {
        bucket: 'Missing Timing Detection',
        percentOfUnsupported: 66.7,
        coverageGainPct: 50,
        subCauses: [{ subCause: 'No recognized timing block' }, { subCause: 'Trigger not detected' }],
      },
      { bucket: 'Missing Resolver', topSignatures: [{ signature: 'a card with [trigger]' }] },
    ])
  })

  test('with two keywords count in both rows, but once in the total', () => {
    const report = buildKeywordAudit(
      audited('[ blocker ] [On Play] Dance.', '[Rush: Character]', 'Blocker [Counter +1000]'),
    )
    // The third card matches no row: its Blocker has no brackets, and [Counter +1000] is not the
    // bare label. That leaves 2 of 3 cards, although the rows add up to 3.
    expect(report).toMatchObject({ misclassifiedCardCount: 2, reductionPct: 66.7 })
    // Rows with equal counts keep the order of their definitions, so OnPlay moves ahead of
    // DoubleAttack only because it has a card.
    expect(report.rows.slice(0, 4).map(({ tag, count }) => `${tag} ${count}`)).toEqual([
      'Blocker 1',
      'Rush 1',
      'OnPlay 1',
      'DoubleAttack 0',
    ])
  })
})

describe('timings', () => {
  test('unknown headers are ranked, and count each card once', () => {
    const report = buildTimingAudit(
      audited(
        '[DON!! −1] [DON!! -1]',
        '[Unblockable] [UNBLOCKABLE]',
        '[ unblockable ]',
        '[ ]',
        'Dance.',
        '[Mystery] [Counter]',
      ),
    )
    // The last card does not fail, because [Counter] is recognized, so its [Mystery] is not listed
    // either.
    expect(report).toMatchObject({ cardsTimingFailed: 5, noBracketCount: 1 })
    // Case and inner spaces do not separate headers, but the two minus signs do: the first card is
    // in two rows.
    expect(
      report.headers.map(({ header, count, suggestedMapping }) => [header, count, suggestedMapping]),
    ).toEqual([
      ['[Unblockable]', 2, 'Keyword (handled by keyword engine)'],
      ['[DON!! −1]', 1, 'DON!! activation cost (NEW)'],
      ['[DON!! -1]', 1, 'DON!! activation cost (NEW timing family)'],
      ['(no bracket header)', 1, 'Unknown — manual review required'],
    ])
  })

  test.each([
    ['[End of Your Turn]', 'Your Turn', 'Your Turn'],
    ['[End of Turn]', 'End of Turn', 'End of Turn'],
    ['[Main] [Once Per Turn] [DON!! −1]', 'Unknown Timing', 'Unknown Timing'],
    ['[Rush]', 'Recognized Keyword Header', 'Unknown Timing'],
    ['[Counter +1000]', 'Recognized Keyword Header', 'Counter'],
    ['[Blocker] [On K.O.]', 'On K.O.', 'Multiple Timing Combination'],
    ['[DON!! x1] [When Attacking]', 'Multiple Timing Combination', 'Multiple Timing Combination'],
  ])('%s is in the bucket "%s", and was in "%s"', (effect, bucket, earlier) => {
    // Both functions return lists, so comparing them joined also fails if either one puts the text
    // into a second bucket.
    expect([...timingBucketsForCard(effect), ...timingBucketsForCardLegacy(effect)]).toEqual([
      bucket,
      earlier,
    ])
  })

  test('buckets of equal size keep their fixed order', () => {
    // Dance comes first in the input and has unknown timing, yet its row comes second. Each row
    // holds 1 of 2 unsupported cards and 1 of 3 cards in all.
    const { rows } = buildTimingDetectionAudit(audited('Dance.', UNREADABLE, DRAWS))
    expect(rows).toMatchObject([
      { bucket: 'When Attacking', pctOfUnsupported: 50, coverageGainPct: 33.3 },
      { bucket: 'Unknown Timing' },
    ])
  })

  test.each([
    ['[Errata', 'Contains ERRATA marker'],
    [
      '[On Play &amp; \\n\r',
      'API text malformed (unbalanced brackets, literal \\n/\\r escapes, HTML entities, control chars)',
    ],
    ['[Main]\n[Once Per Turn]', '2 bracket blocks present'],
    ['[Main] Dance.', 'Single unrecognized header [Main]'],
    ['If you win, this card dances.', 'Static conditional text'],
    ["During your opponent's turn, this card dances.", 'Passive/static'],
    [' ', 'empty/whitespace'],
    ['Dance.', 'No [Header] brackets'],
  ])('why %j has no timing', (effect, reason) => {
    // The title uses %j so that blanks and control characters stay visible in the test output.
    expect(classifyUnknownTiming(effect).reason).toContain(reason)
  })

  test('a card may be of unknown timing, without timing, or both', () => {
    const report = buildUnknownTimingAudit(
      audited('[Main] Dance.', '[Your Turn] Dance.', 'Dance.', UNREADABLE),
    )
    // C1 is only unknown, C2 only lacks a timing, C3 is both, and C4 is neither. The percentages
    // are therefore shares of two unknown cards.
    expect(report).toMatchObject({
      topUnknown: [{ code: 'C1', timingIsNull: false }, { code: 'C3' }],
      topNullTiming: [{ code: 'C2' }, { code: 'C3' }],
      rows: [{ bucket: 'Unknown', pctOfUnknown: 100 }, { pctOfUnknown: 50 }],
    })
  })

  test('a keyword header moves a card to another bucket or another status', () => {
    // The Rush card leaves the unknown bucket but stays unsupported. The Blocker card already had
    // its own bucket and changes status instead, so each total drops by one for a different card.
    expect(
      buildKeywordHeaderReclassAudit(audited('[Rush] (It attacks at once.)', '[Blocker]', 'Dance.', DRAWS)),
    ).toMatchObject({
      unknownTimingBefore: 2,
      unknownTimingAfter: 1,
      unsupportedBefore: 3,
      unsupportedAfter: 2,
      movedOutOfUnknown: 1,
      movedToSupportedKeyword: 1,
      topMoved: [{ keywords: ['[Rush]'] }, { oldBucket: 'Blocker', oldStatus: 'unsupported' }],
    })
  })
})
