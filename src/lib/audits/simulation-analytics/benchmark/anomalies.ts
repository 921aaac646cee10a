/*
 * Searches summarized benchmark games for suspicious play by running each game through a table of
 * rules. A rule's `find` returns one text per occurrence, and an empty list means that the game is
 * clear of it. `buildAnomalies` tags those texts with the game and matchup, then groups them by
 * rule. Rules that found nothing are left out of the result.
 */
import { type GameSummary, isDeckOut } from '../game-summary'
import { FAILED_EFFECT, findIssues } from './matchup-stats'

export type BenchmarkGame = { game: GameSummary; matchup: string; gameId: string }

type Rule = {
  label: string
  severity: 'warn' | 'error' | 'info'
  /** Returns a description of each occurrence of the anomaly in a game. */
  find(game: GameSummary): string[]
}

const MAX_EXAMPLES = 5

/**
 * Turns a condition into the list that `find` must return, so a rule built on it reports at most
 * one occurrence per game.
 */
const when = (holds: boolean, detail: string) => (holds ? [detail] : [])

/**
 * Can report several occurrences in one game, one per matching issue. The text is the first 80
 * characters of the reason, or the issue's kind if the reason is empty.
 */
const issuesLike = (pattern: RegExp) => (game: GameSummary) =>
  findIssues(game, pattern).map(({ kind, reason }) => reason.slice(0, 80) || kind)

/**
 * The order of the entries is the order of the anomalies in a report, and each key is written out
 * with its anomaly.
 */
const RULES: Record<string, Rule> = {
  char_never_attacks: {
    label: 'Character never attacks',
    severity: 'warn',
    // Equal counts mean that no attack came from a character. That also holds for 0 and 0, so a
    // game of four or more side turns without an attack sets off this rule and the next one.
    find: ({ totals: { sideTurns, attacks, attacksByLeader } }) =>
      when(sideTurns >= 4 && attacks === attacksByLeader, `0 character attacks across ${sideTurns} turns`),
  },
  leader_never_attacks: {
    label: 'Leader never attacks',
    severity: 'warn',
    find: ({ totals: { sideTurns, attacksByLeader } }) =>
      when(sideTurns >= 4 && attacksByLeader === 0, `0 leader attacks across ${sideTurns} turns`),
  },
  excessive_no_attack: {
    label: 'Excessive no-attack turns (≥3)',
    severity: 'warn',
    find: ({ totals: { noAttackTurns } }) => when(noAttackTurns >= 3, `${noAttackTurns} no-attack turns`),
  },
  excessive_no_play: {
    label: 'Excessive no-play turns (≥4)',
    severity: 'warn',
    find: ({ totals: { turnsWithoutCandidates: turns } }) => when(turns >= 4, `${turns} no-play turns`),
  },
  refused_lethal: {
    label: 'AI refused winning attack',
    severity: 'error',
    // Takes its finding from the summary, which holds one refusal at most, so this gives one text
    // per game.
    find: ({ refusedLethal: refusal }) =>
      refusal ? [`${refusal.loser} had lethal but did not resolve attack on T${refusal.turn}`] : [],
  },
  repeated_blocker_attacks: {
    label: 'AI attacks blockers repeatedly (≥3)',
    severity: 'warn',
    find: ({ totals: { blockedAttacks } }) =>
      when(blockedAttacks >= 3, `${blockedAttacks} attacks absorbed by blockers`),
  },
  no_blocker_ever: {
    label: 'AI never used a blocker',
    severity: 'info',
    find: ({ totals: { sideTurns, blockedAttacks } }) =>
      when(sideTurns >= 6 && blockedAttacks === 0, `no blocker activity observed (${sideTurns} turns)`),
  },
  no_counter_ever: {
    label: 'AI never used counters despite availability',
    severity: 'info',
    find: ({ totals: { sideTurns, counterUses } }) =>
      when(sideTurns >= 6 && counterUses === 0, `no counter activity observed (${sideTurns} turns)`),
  },
  wasted_don: {
    label: 'AI repeatedly wasted DON (≥3 turns, ≥2 unspent)',
    severity: 'warn',
    find: ({ totals: { wastefulTurns, wastedDon } }) =>
      when(wastefulTurns >= 3, `${wastefulTurns} turns with ≥2 DON unspent (total ${wastedDon})`),
  },
  early_deck_out: {
    label: 'Deck out unusually early (≤T6)',
    severity: 'warn',
    // Both conditions are needed: a deck-out on turn 6 counts, one on turn 7 does not, and a short
    // game that ended otherwise is ignored.
    find: (game) =>
      when(isDeckOut(game) && game.turns <= 6, `deck-out at turn ${game.turns} (${game.outcome})`),
  },
  failed_effects: { label: 'Effects failed to resolve', severity: 'error', find: issuesLike(FAILED_EFFECT) },
  failed_triggers: {
    label: 'Trigger effects failed',
    severity: 'error',
    find: issuesLike(/trigger.*fail|failed.*trigger/),
  },
  stuck_cards: {
    label: 'Cards stuck in invalid zones',
    severity: 'error',
    find: issuesLike(/stuck|invalid.*zone|wrong.*zone/),
  },
}

export function buildAnomalies(games: readonly BenchmarkGame[]) {
  return Object.entries(RULES)
    .map(([key, { label, severity, find }]) => {
      // Keeps the order of the games, so the examples kept below come from the earliest ones.
      const found = games.flatMap(({ game, gameId, matchup }) =>
        find(game).map((detail) => ({ gameId, matchup, detail })),
      )
      // `count` covers all occurrences, not games, and is taken before the cut: six findings give
      // a count of 6 with five examples.
      return { key, label, severity, count: found.length, examples: found.slice(0, MAX_EXAMPLES) }
    })
    .filter(({ count }) => count > 0)
}
