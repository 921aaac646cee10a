import type { GameSummary } from '../game-summary'
import type { BenchmarkGame } from './anomalies'

const MAX_GAMES = 50

/** Each function scores a game, or returns null if it doesn't qualify. The highest score comes first. */
const CATEGORIES: Record<string, (game: GameSummary) => { score: number; metric: string } | null> = {
  closest({ winner, finalLife }) {
    const difference = Math.abs(finalLife.player - finalLife.enemy)
    return winner && { score: -difference, metric: `life diff ${difference}` }
  },
  fastest_win: ({ winner, turns }) => winner && { score: -Math.max(1, turns), metric: `${turns} turns` },
  longest: ({ turns }) => ({ score: turns, metric: `${turns} turns` }),
  highest_damage_turn: ({ mostLifeLostInTurn: lost }) =>
    lost >= 2 ? { score: lost, metric: `${lost} life lost in single turn` } : null,
  counter_heavy: ({ totals: { counterUses } }) =>
    counterUses >= 2 ? { score: counterUses, metric: `${counterUses} counters used` } : null,
}

/** Lists the best game of each category, then the second best of each, and so on. */
export function buildInteresting(games: readonly BenchmarkGame[]) {
  const ranked = Object.entries(CATEGORIES).flatMap(([category, rate]) =>
    games
      .flatMap((played) => {
        const rating = rate(played.game)
        return rating ? [{ ...played, ...rating }] : []
      })
      .sort((a, b) => b.score - a.score)
      .map((candidate, round) => ({ ...candidate, category, round })),
  )
  return ranked
    .sort((a, b) => a.round - b.round)
    .slice(0, MAX_GAMES)
    .map(({ gameId, matchup, category, game: { turns, outcome, winner }, metric }) => ({
      gameId,
      matchup,
      category,
      turns,
      outcome,
      winner: winner ?? '—',
      metric,
    }))
}
