// The entry point for headless games. In this folder, only this file accesses storage, the console and fresh
// random numbers.

import { getMissingCardReport, type MissingCardEntry } from '@/lib/decks/lookup/missing-cards'
import { sum } from '@/lib/dozad-ai/score-sheet'
import { buildCoverageReport, type CoverageReport } from '@/lib/simulator/effect-text/coverage'
import { type Chance, createChance, deriveSeed, freshSeed } from '@/lib/simulator/engine/chance'
import { type BenchmarkParityReport, mergeBenchmarkParityReports } from '@/lib/simulator/engine/parity-report'
import type { SimGameResult, SimIssue, SimOptions } from './game-records'
import { reconcileWithCoverage } from './reconcile'
import { uid } from './sim-ids'
import { simulateGame } from './simulate-game'

/**
 * The totals are computed from the reconciled games, so a demoted issue and a dropped missing
 * pattern are already reflected in them.
 */
export type BatchResult = {
  games: SimGameResult[]
  totalGames: number
  playerWins: number
  enemyWins: number
  /** All games without a winner. */
  draws: number
  /**
   * Counted in rounds and rounded to one decimal; 0 if no game was played.
   */
  avgTurns: number
  totalIllegal: number
  totalManual: number
  playAuditTotals: { candidatesBuilt: number; legalCandidates: number; illegalFiltered: number }
  uniqueMissingPatterns: string[]
  /** The suggestion of the last game. */
  topSuggestion: string
  /**
   * Also true if the failing game was the last one requested.
   */
  stoppedEarly: boolean
  coverage: CoverageReport
  engineParity: BenchmarkParityReport
}

/**
 * Returns the `Chance` of one game of a batch. With it, `simulateGame` can replay that game without the
 * earlier ones.
 */
export function chanceOfGame(batchSeed: number, index: number): Chance {
  // The seed depends on nothing but the batch seed and the index, so game 3 gets the same random
  // numbers whether or not games 0 to 2 were played. The ids come from the shared counter and
  // continue from game to game.
  return createChance(deriveSeed(batchSeed, index), { nextId: uid })
}

/** Blocks until all games are played. A page can only render its progress between calls. */
export function runBatch(options: SimOptions, seed = freshSeed()): BatchResult {
  // The missing-card report outlives a batch. Remembering what it held beforehand lets the end of
  // the batch pick out the misses that are new.
  const knownMisses = new Set(getMissingCardReport().map(keyOf))
  const games: SimGameResult[] = []
  let stoppedEarly = false
  for (let index = 0; index < options.games && !stoppedEarly; index++) {
    const game = simulateGame(options, chanceOfGame(seed, index))
    games.push(game)
    options.onProgress?.(index, game)
    // Checked after the game is stored and reported, so the failing game is part of the result: if
    // the third of ten games fails, `totalGames` is 3.
    stoppedEarly =
      options.stopOnError === true && (game.illegalActionCount > 0 || game.outcome === 'illegal_state')
  }

  // The new misses aren't tied to a single game, so they all go to the last one. This must happen
  // before the reconciling, which builds new game objects; with no games there is nowhere to put
  // them and they are skipped.
  const newMisses = getMissingCardReport().filter((miss) => !knownMisses.has(keyOf(miss)))
  games.at(-1)?.issues.push(...newMisses.map(toStoppage))
  const coverage = buildCoverageReport(options.playerLookups, options.enemyLookups)
  return summarize(reconcileWithCoverage(games, coverage, console.warn), stoppedEarly, coverage)
}

/**
 * An empty code falls back to the raw name as well, so cards without a code stay distinct.
 */
const keyOf = ({ code, rawName }: MissingCardEntry) => code || rawName

function toStoppage({ rawName, code, reason }: MissingCardEntry): SimIssue {
  return {
    kind: 'stoppage',
    card: rawName,
    ...(code && { cardCode: code }),
    reason: `Card database miss (${reason}) — cannot resolve effects.`,
  }
}

/**
 * The average is scaled by ten before rounding: three games of 4, 5 and 5 turns give 140 / 3 =
 * 46.67, rounded to 47, hence 4.7.
 */
function summarize(games: SimGameResult[], stoppedEarly: boolean, coverage: CoverageReport): BatchResult {
  const total = (read: (game: SimGameResult) => number) => sum(games.map(read))
  const wonBy = (winner: SimGameResult['winner']) => games.filter((game) => game.winner === winner).length
  return {
    games,
    totalGames: games.length,
    playerWins: wonBy('player'),
    enemyWins: wonBy('enemy'),
    draws: wonBy(null),
    avgTurns: games.length > 0 ? Math.round((10 * total((game) => game.turns)) / games.length) / 10 : 0,
    totalIllegal: total((game) => game.illegalActionCount),
    totalManual: total((game) => game.manualActionCount),
    playAuditTotals: {
      candidatesBuilt: total((game) => game.playAudit.candidatesBuilt),
      legalCandidates: total((game) => game.playAudit.legalCandidates),
      illegalFiltered: total((game) => game.playAudit.illegalFiltered),
    },
    uniqueMissingPatterns: [...new Set(games.flatMap((game) => game.missingPatternCards))],
    topSuggestion: games.at(-1)?.suggestion ?? 'No games run.',
    stoppedEarly,
    coverage,
    engineParity: mergeBenchmarkParityReports(games.map((game) => game.engineParity)),
  }
}
