/*
 * Tests the benchmark from summarized games to finished files. Small made-up games are summarized
 * as in a real run, then passed to the anomaly rules, the list of interesting games, the engine's
 * verdict and the three writers. The report for the writers lacks its optional fields on purpose,
 * so those tests cover the fallbacks too.
 */
import { describe, expect, test } from 'vitest'
import type { SimGameResult, SimTurnTrace } from '@/lib/dozad-test-runner/game-records'
import { summarizeGame } from '../game-summary'
import { attack, DRAW, game, turn } from '../test-games'
import { buildAnomalies } from './anomalies'
import { buildCsv } from './benchmark-csv'
import { buildJson } from './benchmark-json'
import { buildMarkdown } from './benchmark-markdown'
import type { BenchmarkReport } from './benchmark-report'
import { buildInteresting } from './interesting-games'
import { buildEngineHealth, buildLeaderboard, buildMatchupStats } from './matchup-stats'

const LEADER = 'OP01-001'
const DECKS = [
  { id: 'a', name: 'Red, "Zoro"' },
  { id: 'b', name: 'Blue' },
]

/**
 * The leader's code has to be passed in, as it is what tells a leader's attacks from those of
 * characters.
 */
const summarize = (one: SimGameResult) => summarizeGame(one, { player: LEADER })

const statsOf = (...games: SimGameResult[]) =>
  buildMatchupStats({ deckA: 'a', deckB: 'b' }, DECKS[0]!.name, 'Blue', games.map(summarize))

/**
 * Ids follow the place in the arguments, so the first game is #1; the expectations below rely on
 * it.
 */
const numbered = (...games: SimGameResult[]) =>
  games.map((one, place) => ({ game: summarize(one), matchup: 'A → B', gameId: `#${place + 1}` }))

/**
 * Returns turns without an anomaly, unless `fields` cause one. Six or more turns always have one, since no
 * attack is blocked.
 */
function turns(count: number, fields: Parameters<typeof turn>[0] = {}): SimTurnTrace[] {
  // One attack by the leader and one by another card that draws a counter: together they keep the
  // leader, character and counter rules quiet.
  const attackEvals = [attack({ attackerCode: LEADER }), attack({ counterCardsConsumed: 1 })]
  // `fields` comes last so that a case can replace the attacks or the selection. The same turn
  // object fills all places, so a test must not change one.
  return Array(count).fill(turn({ attackEvals, selected: {}, ...fields }))
}

// Pairs of the expected keys, in the order of the rule table, and the fields of the game that
// cause them. The five- and six-turn cases mark the limit of the blocker rule.
test.each<[string[], Parameters<typeof game>[0]]>([
  [[], { trace: turns(5) }],
  [['no_blocker_ever'], { trace: turns(6) }],
  [
    ['leader_never_attacks', 'no_blocker_ever', 'no_counter_ever'],
    { trace: turns(6, { attackEvals: [attack()] }) },
  ],
  [['excessive_no_attack'], { trace: turns(3, { attackEvals: [] }) }],
  [['excessive_no_play'], { trace: turns(4, { selected: null }) }],
  [['wasted_don'], { trace: turns(3, { donPhase: { donWasted: 2 } }) }],
  [['early_deck_out'], { outcome: 'deck_out_enemy', turns: 6 }],
  [['failed_effects'], { issues: [{ kind: 'stoppage', reason: 'The Effect FAILED' }] }],
  [
    ['refused_lethal'],
    {
      winner: 'enemy',
      trace: turns(1, { attackEvals: [attack({ lethalDetected: true, resolved: false })] }),
    },
  ],
])('the anomalies %j are all counted, but list only five examples', (keys, fields) => {
  // Six copies of a game with one finding per rule give a count of 6, one more than the examples
  // that are kept.
  const anomalies = buildAnomalies(numbered(...Array(6).fill(game(fields))))
  expect(anomalies.map(({ key, count, examples }) => [key, count, examples.length])).toEqual(
    keys.map((key) => [key, 6, 5]),
  )
})

test('up to 50 interesting games are listed, alternating between their categories', () => {
  const attackEvals = Array(2).fill(attack({ lifeLost: true, counterCardsConsumed: 1 }))
  const busy = game({ trace: [turn({ attackEvals })] })
  // The draw comes first and is #1, so the busy games are #2 to #31.
  const listed = buildInteresting(numbered(DRAW, ...Array(30).fill(busy)))
  expect(listed).toHaveLength(50)
  // One game may stand in several categories, as #2 does. The sixth entry returns to the first
  // category with its next game, which shows the alternation.
  expect(
    listed.slice(0, 6).map(({ gameId, category, metric }) => `${gameId} ${category}: ${metric}`),
  ).toEqual([
    '#2 closest: life diff 2',
    '#2 fastest_win: 7 turns',
    '#1 longest: 25 turns',
    '#2 highest_damage_turn: 2 life lost in single turn',
    '#2 counter_heavy: 2 counters used',
    '#3 closest: life diff 2',
  ])
})

/**
 * Makes four attacks of which the first `refused` are not resolved, so 1 gives a share of 25% and
 * 2 gives 50%.
 */
const refusing = (refused: number) =>
  game({
    trace: [turn({ attackEvals: [0, 1, 2, 3].map((place) => attack({ resolved: place >= refused })) })],
  })

// Exactly 25% rejected attacks still passes, as the limit must be exceeded. Unresolved cards are
// named as a reason but do not fail the engine, whereas a matchup without games fails it for both
// decks.
test.each([
  [[refusing(1)], true, []],
  [[refusing(2)], false, ['1 matchups with >25% rejected attacks']],
  [[DRAW], false, ['1 max-turn ceiling hits (potential infinite loops)']],
  [[game({ issues: [{ kind: 'stoppage', reason: 'Unresolved' }] })], true, ['1 unresolved card events']],
  [[], false, ['decks unable to complete games: Red, "Zoro", Blue']],
])('the verdict on the engine, case %#', (games, pass, reasons) => {
  expect(buildEngineHealth([statsOf(...games)], DECKS)).toMatchObject({ pass, reasons })
})

describe('the files of a report without its optional parts', () => {
  // A win in 7 turns and a draw at 25 give the figures below: an average of (7 + 25) / 2 = 16
  // turns and a win rate of 1 / 2 for deck a, with the draw a loss for both.
  const matchups = [statsOf(game(), DRAW)]
  const report: BenchmarkReport = {
    ts: 36,
    decksUsed: DECKS,
    gamesPerMatchup: 2,
    totalGames: 2,
    matchups,
    leaderboard: buildLeaderboard(matchups),
    anomalies: [],
    interesting: [],
    engine: buildEngineHealth(matchups, DECKS),
  }

  test('CSV', () => {
    const csv = buildCsv(report)
    // Works because blank lines stand between sections and nowhere within them.
    const sections = csv.split('\n\n').map((section) => section.split('\n'))
    expect(sections).toHaveLength(11)
    // Skips the title and the headings. The deck name has to be quoted, as its comma would
    // otherwise start a new cell.
    expect(sections[2]?.slice(2)).toEqual([
      '1,a,"Red, ""Zoro""",2,1,1,0.5000,16.00',
      '2,b,Blue,2,0,2,0.0000,16.00',
    ])
    // Only a against b was played, so the cell for b against a is empty rather than 0.
    expect(sections[3]?.slice(2)).toEqual(['"Red, ""Zoro""",—,0.5000', 'Blue,,—'])
    // The headings hold no commas, so a plain split counts them. The line of figures cannot be
    // split this way because of the quoted deck name, so the next check looks for a part of it.
    expect(sections[4]?.[1]?.split(',')).toHaveLength(44)
    expect(sections[4]?.[2]).toContain(',Blue,2,1,0,1,0.5000,16,7,25,')
    // The reason must be the last line, followed by a single line feed.
    expect(csv).toMatch(/\nreason_1,1 max-turn [^\n]*\n$/)
  })

  test('Markdown', () => {
    const markdown = buildMarkdown(report)
    expect(markdown).toContain('- **Deck source:** starter\n- **Decks:** 2\n- **Matchups:** 2\n')
    expect(markdown).toContain('| Red, "Zoro" → Blue | 2 | 1 | 0 | 1 | 50.0% | 16.0 | 7 | 25 |')
    // With no anomalies, a single blank line must remain between the two headings.
    expect(markdown).toContain('## Anomalies (0 types)\n\n## Interesting Games (0)\n')
  })

  test('JSON', () => {
    // The id is the timestamp 36 in base 36, and the profile and filters are the defaults, since
    // the report names none.
    expect(JSON.parse(buildJson(report))).toMatchObject({
      runId: 'bench-10',
      filters: { leader: 'all' },
      opponentAiProfile: 'normal',
      opponentAiVersion: 'Legacy',
    })
  })
})
