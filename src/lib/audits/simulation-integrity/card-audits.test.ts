/*
 * Checks the audits' report builders on small made-up examinations, without a database or a played
 * game. deckOf and rowOf build the input, and examine joins them in the shape that the builders
 * take, with the same row and the same outside result for each card. The tests then pin the root
 * causes, the treatment of cards that a run didn't reach, the impact formula and the pairing of
 * decks.
 */
import { describe, expect, test } from 'vitest'
import { success } from '@/lib/audits/frame/audit'
import { STARTER_LIBRARY } from '@/lib/decks/library/library-deck'
import { type DozadCardRow, dozadCardToNormalized } from '@/lib/dozad-cards'
import { buildHydrationReport } from './card-hydration'
import { planCombat } from './combat-matchups'
import { buildDatabaseCoverage } from './database-coverage'
import { collectCards, type Examination } from './deck-cards'
import { buildEffectAutomation } from './effect-automation'
import { buildMetadataReport } from './metadata-integrity'
import { conclude } from './score'

/**
 * A fixed time keeps the reports the same on each run.
 */
const NOW = new Date(0)

const deckOf = (deck_name: string, list: string, leader_code: string | null = null) => ({
  deck: { ...STARTER_LIBRARY[0]!, deck_name, list, leader_code },
  sourceLabel: 'My Decks',
})

const rowOf = (fields: Partial<DozadCardRow> = {}) =>
  ({
    code: 'OP01-016',
    name: 'Nami',
    type: 'CHARACTER',
    color: 'Red',
    cost: 1,
    power: 2000,
    traits: [],
    ...fields,
  }) as DozadCardRow

/**
 * Passes the field checks, so as the outside source it stands for a card that is complete
 * elsewhere.
 */
const COMPLETE = dozadCardToNormalized(rowOf())

/**
 * `totalRefs` is fixed at 4, which fits the default deck, and isn't derived from `decks`. A test
 * that depends on it with other decks has to override it.
 */
function examine<Outside>(
  row: DozadCardRow | undefined,
  outside: Outside,
  decks = [deckOf('A', '4 OP01-016')],
) {
  const cards = collectCards(decks).map((card) => ({ ...card, row, outside }))
  return { decks, totalRefs: 4, codeCount: cards.length, cards } satisfies Examination<Outside>
}

// The last two columns are the causes expected from the metadata audit and the coverage audit;
// undefined means that the audit reports nothing. They differ on purpose for power 0, which only
// the metadata audit objects to, and for a missing power with a complete outside card, which
// coverage takes for alternate art.
test.each([
  ['no row anywhere', undefined, null, 'missing_db_row', 'missing_db_row'],
  ['no row of ours', undefined, COMPLETE, 'cache_issue', 'cache_issue'],
  ['no cost', rowOf({ cost: null }), COMPLETE, 'incomplete_fields', 'incomplete_db_row'],
  ['no power', rowOf({ power: null }), COMPLETE, 'incomplete_fields', 'alternate_art_mapping'],
  ['no cost anywhere', rowOf({ cost: null }), null, 'api_import_issue', 'import_failure'],
  ['power 0', rowOf({ power: 0 }), null, 'api_import_issue', undefined],
  ['an event without power', rowOf({ type: 'EVENT', power: null }), null, undefined, undefined],
])('the metadata and the coverage audit name the cause for %s', (_, row, outside, metadata, coverage) => {
  expect(buildMetadataReport(examine(row, outside), NOW).issues[0]?.rootCause).toBe(metadata)
  expect(buildDatabaseCoverage(examine(row, outside), NOW).failures[0]?.rootCause).toBe(coverage)
})

test('a leader code in lower case counts as the card in the list, and is named as the cause', () => {
  const { scanned, issues } = buildMetadataReport(
    examine(undefined, null, [deckOf('A', '1 OP01-001', 'op01-001')]),
    NOW,
  )
  // Both spellings normalize to OP01-001, so one card is scanned. The leader is read before the
  // list, which makes op01-001 the card's rawCode; it differs from the code, and that outranks the
  // missing row as the cause.
  expect([scanned, issues[0]?.rootCause]).toEqual([1, 'card_code_mismatch'])
})

test('hydration names the first stage that loses a field', () => {
  // The row itself is complete, so import and normalize pass, and the cost is first missing in the
  // resolved card.
  const stale = { card: { ...COMPLETE, cost: null }, source: 'backend' as const }
  expect(buildHydrationReport(examine(rowOf(), stale), NOW).failures).toMatchObject([
    {
      lastValidStage: 'normalize',
      firstInvalidStage: 'runtime',
      rootCause: 'hydration_bug',
      missingFields: ['cost'],
    },
  ])
})

describe('unexamined cards', () => {
  test('count neither as healthy nor as broken', () => {
    const whole = examine(undefined, null, [deckOf('A', '4 OP01-016\n4 OP02-001')])
    // Drops the second card as a cancelled run would, while the deck still lists it. Its 4 copies
    // must not count, so refs is 4 and not 8.
    const { coverageByDeck } = buildDatabaseCoverage({ ...whole, cards: whole.cards.slice(0, 1) }, NOW)
    expect(coverageByDeck).toMatchObject([{ refs: 4, healthy: 0, broken: 1, coverage: 0 }])
  })

  test('get no score and no success message', () => {
    const nothing = { ...examine(undefined, null), cards: [] }
    expect(buildDatabaseCoverage(nothing, NOW).summary.coverageScore).toBeNull()
    expect(buildEffectAutomation({ ...nothing, games: 1 }, NOW).summary.automationCoveragePct).toBeNull()
    // Nothing was checked before the abort, so the prepared success text must give way to the
    // warning.
    expect(conclude({ signal: AbortSignal.abort() }, 0, success('Done'))).toEqual({
      kind: 'warning',
      text: 'Cancelled: Nothing was checked.',
    })
  })
})

test('the impact of an effect depends on copies, decks and timing, and shrinks in large runs', () => {
  // No parser pattern matches the first sentence, while the second parses fully, so one card
  // yields one row of each extreme.
  const effect = '[On Play] Dance twice. [When Attacking] Draw 1 card.'
  const examined = examine(rowOf({ effect }), null, [deckOf('A', '2 OP01-016'), deckOf('B', '2 OP01-016')])
  const { rows, summary } = buildEffectAutomation({ ...examined, games: 100 }, NOW)
  // 4 copies × 2 decks × 1.4 for On Play × gap 1 × 100 = 1120. The 4 copies in 100 games make 400
  // triggers, all skipped in the first row and all automated in the second.
  expect(rows).toMatchObject([
    { classification: 'UNSUPPORTED', impactScore: 1120, impact: 'High', skipped: 400 },
    {
      classification: 'FULLY_AUTOMATED',
      impactScore: 0,
      impact: 'Low',
      automated: 400,
      suggestedTier: 'Tier 1',
    },
  ])
  expect(summary.automationCoveragePct).toBe(50)
  // 100 codes are twice the 50 that go undivided, so 1120 is halved to 560. The lower number of
  // games leaves the score alone.
  expect(buildEffectAutomation({ ...examined, codeCount: 100, games: 1 }, NOW).rows[0]?.impactScore).toBe(560)
})

test('the top-50 mode gives each deck one matchup on each side, of at least five games', () => {
  const options = {
    source: 'public',
    decks: STARTER_LIBRARY,
    mode: 'top50',
    playerId: '',
    enemyId: '',
    games: 8,
  } as const
  const [a, b, c, d] = STARTER_LIBRARY
  // 8 games over 4 matchups would be 2 each, which the minimum raises to 5. The last deck meets
  // the first, which closes the ring.
  expect(planCombat(options, Math.random)).toMatchObject({
    gamesEach: 5,
    matchups: [{ player: a, enemy: b }, { enemy: c }, { enemy: d }, { player: d, enemy: a }],
  })
  expect(planCombat({ ...options, source: 'mine' }, Math.random)).toBe('Switch source to Public Decks first.')
})
