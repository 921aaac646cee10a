/*
 * Turns the game summaries of each matchup into one flat row of figures, then condenses the rows
 * into a deck ranking and a pass or fail verdict on the engine. The ranking and the verdict work
 * from the rows and never see the games, so a figure they need must first become a field of the
 * row. Nothing is kept between calls.
 */
import { countWhere } from '@/lib/base/count-where'
import { sumOf } from '@/lib/base/sum-of'
import type { NamedDeck } from '../batch-metrics'
import { meanOf, ratio } from '../figures'
import { addUp, countEndings, type GameSummary } from '../game-summary'

/** Deck A plays the player's side, so (A, B) and (B, A) are two matchups. */
export type MatchupPair = { deckA: string; deckB: string }
/**
 * Follows from what the builder returns, so a field added or renamed there changes this type and
 * what the two functions below can read.
 */
export type MatchupStats = ReturnType<typeof buildMatchupStats>
export type LeaderboardRow = ReturnType<typeof buildLeaderboard>[number]
export type EngineHealth = ReturnType<typeof buildEngineHealth>

/**
 * Accepts the two words in either order with anything between them. It has no `g` flag, because
 * `test` would then remember a position between calls and skip matches.
 */
export const FAILED_EFFECT = /effect.*fail|failed.*effect/

/**
 * Joins kind and reason with a space, so a pattern may match in one of them or across both: kind
 * "missing" with reason "no target" fits `/missing.*target/`. One issue can fit several patterns,
 * so the counts built on this may overlap.
 */
export const findIssues = ({ issues }: GameSummary, pattern: RegExp) =>
  issues.filter(({ kind, reason }) => pattern.test(`${kind} ${reason}`))

export const matchupLabel = (names: { deckAName: string; deckBName: string }) =>
  `${names.deckAName} → ${names.deckBName}`

/** The order of the fields is that of the columns in the CSV file. */
export function buildMatchupStats(
  { deckA, deckB }: MatchupPair,
  deckAName: string,
  deckBName: string,
  games: readonly GameSummary[],
) {
  const totals = addUp(games)
  const { playerWins, enemyWins, lifeZero, deckOut, maxTurns, illegal } = countEndings(games)
  const turns = games.map((game) => game.turns)
  // Counts issues, not games: a game with three matching issues adds three.
  const countIssues = (pattern: RegExp) => sumOf(games, (game) => findIssues(game, pattern).length)
  const missingTargets = countIssues(/missing.*target|no_target/)
  // Attack phases only spend DON!! by attaching it, so `avgDonAttached` is the same.
  const avgDonSpent = ratio(totals.donSpent, totals.donPhases)
  // What is left after both sides' wins is a draw: 20 games with 9 and 8 wins give 3. Without
  // games the ratios come out as 0, but `shortestGame` needs its own check, since `Math.min()` of
  // nothing is Infinity.
  return {
    deckA,
    deckAName,
    deckB,
    deckBName,
    games: games.length,
    deckAWins: playerWins,
    deckBWins: enemyWins,
    draws: games.length - playerWins - enemyWins,
    deckAWinRate: ratio(playerWins, games.length),
    avgTurns: meanOf(games, (game) => game.turns),
    shortestGame: games.length > 0 ? Math.min(...turns) : 0,
    longestGame: Math.max(0, ...turns),
    victoryLife: lifeZero,
    victoryDeckOut: deckOut,
    victoryMaxTurns: maxTurns,
    victoryIllegal: illegal,
    victoryOther: games.length - lifeZero - deckOut - maxTurns - illegal,
    totalAttacks: totals.attacks,
    leaderAttacks: totals.attacksByLeader,
    characterAttacks: totals.attacks - totals.attacksByLeader,
    /** The power of the attacked cards, not of the attackers. */
    avgAttackPower: ratio(totals.targetPower, totals.attacksWithTargetPower),
    underPowerAttacks: totals.underPowerAttacks,
    rejectedAttacks: totals.attacks - totals.resolvedAttacks,
    counterUses: totals.counterUses,
    blockerUses: totals.blockedAttacks,
    triggerActivations: totals.triggers,
    lifeTriggerActivations: totals.lifeTriggers,
    avgDonSpent,
    avgDonAttached: avgDonSpent,
    avgDonUnused: ratio(totals.donUnused, totals.donPhases),
    cardsPlayedPerTurn: ratio(totals.plays, totals.sideTurns),
    noAttackTurns: totals.noAttackTurns,
    noPlayTurns: totals.noPlayTurns,
    noTargetSituations: missingTargets,
    failedEffectResolutions: countIssues(FAILED_EFFECT),
    illegalMoveAttempts: countIssues(/illegal/),
    validatorRejections: sumOf(games, (game) => game.validatorRejections),
    crashes: illegal,
    infiniteLoops: maxTurns,
    nullReferences: countIssues(/null|undefined.*ref/),
    missingMetadata: countIssues(/missing.*meta|no_meta|metadata/),
    missingEffects: countIssues(/missing.*effect|no_effect_handler/),
    missingTargets,
    unresolvedCards: countIssues(/unresolved|stoppedoncard|stopped_on_card/),
  }
}

/**
 * Ranks the decks, the best first. Equal decks stay in the order in which they first played. A draw is a loss
 * for both.
 */
export function buildLeaderboard(matchups: readonly MatchupStats[]) {
  // Keyed by id, so two decks with the same name stay apart. A Map keeps the order of insertion,
  // and the stable sort at the end relies on that for ties.
  const decks = new Map<string, { deckName: string; games: number; wins: number; turns: number }>()
  function credit(id: string, deckName: string, wins: number, { games, avgTurns }: MatchupStats) {
    const deck = decks.get(id) ?? { deckName, games: 0, wins: 0, turns: 0 }
    deck.games += games
    deck.wins += wins
    // Turns the average back into a sum, so that matchups weigh by their games: 20 games of 10
    // turns and 5 of 6 make 230 turns, or 9.2 a game, not 8.
    deck.turns += avgTurns * games
    decks.set(id, deck)
  }
  // Both sides are credited with the games of the matchup, so the `games` of all rows add up to
  // twice the number played.
  for (const matchup of matchups) {
    credit(matchup.deckA, matchup.deckAName, matchup.deckAWins, matchup)
    credit(matchup.deckB, matchup.deckBName, matchup.deckBWins, matchup)
  }
  return [...decks]
    .map(([deckId, { deckName, games, wins, turns }]) => ({
      deckId,
      deckName,
      games,
      wins,
      losses: games - wins,
      winRate: ratio(wins, games),
      avgTurns: ratio(turns, games),
    }))
    .sort((a, b) => b.winRate - a.winRate)
}

/**
 * Only crashes, loops, validator failures and idle decks decide `pass`. Unresolved cards and
 * failed effects are listed in `reasons` alone, so a passing report can still have reasons.
 */
export function buildEngineHealth(matchups: readonly MatchupStats[], decks: readonly NamedDeck[]) {
  const crashes = sumOf(matchups, (matchup) => matchup.crashes)
  const infiniteLoops = sumOf(matchups, (matchup) => matchup.infiniteLoops)
  // The limit itself is still accepted: of 20 attacks, 5 rejected ones pass and 6 count as a
  // failure. A matchup without attacks is never counted, since 0 is not above 0.
  const validatorFailures = countWhere(matchups, (one) => one.rejectedAttacks > 0.25 * one.totalAttacks)
  const unresolvedCards = sumOf(matchups, (matchup) => matchup.unresolvedCards)
  const failedEffects = sumOf(matchups, (matchup) => matchup.failedEffectResolutions)
  // One game in one matchup, on either side, is enough for a deck to count as played.
  const played = new Set(matchups.flatMap(({ games, deckA, deckB }) => (games > 0 ? [deckA, deckB] : [])))
  const idle = decks.filter(({ id }) => !played.has(id)).map(({ name }) => name)
  return {
    pass: crashes + infiniteLoops + validatorFailures + idle.length === 0,
    reasons: [
      crashes > 0 && `${crashes} illegal-state aborts (treated as crashes)`,
      infiniteLoops > 0 && `${infiniteLoops} max-turn ceiling hits (potential infinite loops)`,
      validatorFailures > 0 && `${validatorFailures} matchups with >25% rejected attacks`,
      unresolvedCards > 0 && `${unresolvedCards} unresolved card events`,
      failedEffects > 0 && `${failedEffects} failed effect resolutions`,
      idle.length > 0 && `decks unable to complete games: ${idle.join(', ')}`,
    ].filter((reason) => typeof reason === 'string'),
    crashes,
    infiniteLoops,
    validatorFailures,
    unresolvedCards,
    failedEffects,
    decksThatFailedToFinish: idle,
  }
}
