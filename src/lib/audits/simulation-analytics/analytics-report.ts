/*
 * Boils a run's batches down to one report, so that the games' traces need not be kept.
 * `collectAnalytics` returns an `add` and `finish` pair that share the summaries, the diagnostics
 * and the run's state in a closure. Every batch has to go through `add` before `finish` is called,
 * since `finish` reads what has gathered so far. It then joins the aggregated metrics with the
 * deck ids, the AI versions, the diagnostics and a confidence figure.
 */
import { AI_PROFILES } from '@/lib/dozad-ai/profile-table'
import type { BatchResult } from '@/lib/dozad-test-runner/run-batch'
import type { CoverageReport } from '@/lib/simulator/effect-text/coverage'
import { type AiDiagnostics, collectAiDiagnostics } from './ai-diagnostics'
import { type AiBatchMetrics, aggregate, type NamedDeck } from './batch-metrics'
import { computeDeckConfidence, type DeckConfidence } from './deck-confidence'
import { type GameSummary, summarizeGame } from './game-summary'
import type { Matchup, SideProfiles } from './play-matchups'

/** Saved reports from older versions may lack the optional fields. */
export type AiAnalyticsReport = AiBatchMetrics & {
  ts: number
  matchupLabel: string
  playerDeckId: string
  enemyDeckId: string
  playerAiProfile?: string
  playerAiVersion?: string
  enemyAiProfile?: string
  enemyAiVersion?: string
  diagnostics?: AiDiagnostics
  confidence?: DeckConfidence
}

export const versusLabel = ({ player, enemy }: Matchup<NamedDeck>) => `${player.name} vs ${enemy.name}`

/** Collects a run's batches as they are played, without keeping their large traces. */
export function collectAnalytics(decks: Matchup<NamedDeck>, profiles: SideProfiles, requestedGames: number) {
  const games: GameSummary[] = []
  const diagnostics = collectAiDiagnostics(profiles)
  let coverage: CoverageReport | undefined
  let stoppedEarly = false
  return {
    add(batch: BatchResult) {
      for (const game of batch.games) {
        games.push(summarizeGame(game))
        diagnostics.add(game)
      }
      // The latest batch's coverage replaces the one before, whereas `stoppedEarly` stays true
      // once a single batch has set it.
      coverage = batch.coverage
      stoppedEarly ||= batch.stoppedEarly
    },
    // If no batch was added, `coverage` is still undefined and so is the report's `confidence`,
    // though the metrics are computed over zero games.
    finish(now: Date): AiAnalyticsReport {
      const metrics = aggregate(games, decks.player, decks.enemy)
      const { totalGames, illegalStates: illegalStateGames } = metrics
      return {
        ts: now.getTime(),
        matchupLabel: versusLabel(decks),
        playerDeckId: decks.player.id,
        enemyDeckId: decks.enemy.id,
        ...metrics,
        playerAiProfile: profiles.player,
        playerAiVersion: AI_PROFILES[profiles.player].version,
        enemyAiProfile: profiles.enemy,
        enemyAiVersion: AI_PROFILES[profiles.enemy].version,
        diagnostics: diagnostics.finish(),
        confidence:
          coverage &&
          computeDeckConfidence({ coverage, totalGames, requestedGames, illegalStateGames, stoppedEarly }),
      }
    },
  }
}
