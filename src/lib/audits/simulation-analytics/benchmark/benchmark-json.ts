/*
 * Writes a benchmark report as indented JSON under a schema name. Details that an older report
 * lacks are filled in first, so the file has run, filter and AI fields either way. AI profiles are
 * resolved three times: for the report as a whole and for each side.
 */
import { EMPTY_FILTERS } from '@/lib/decks/library/library-deck'
import { resolveAiProfileMeta } from '@/lib/dozad-ai/profile-table'
import { type BenchmarkReport, describeRun, profileOf } from './benchmark-report'

export function buildJson(report: BenchmarkReport): string {
  const run = describeRun(report)
  // A side without its own profile or version takes the report's overall one through `profileOf`,
  // before the profile is looked up.
  const resolveSide = (side: 'player' | 'opponent') => {
    const { profileId, version } = profileOf(report, side)
    return resolveAiProfileMeta(profileId, version)
  }
  // Without a recorded profile, the lookup settles on the profile `normal` and the version
  // `Legacy`.
  const overall = resolveAiProfileMeta(report.aiProfile, report.aiVersion)
  const player = resolveSide('player')
  const opponent = resolveSide('opponent')
  const file = {
    schema: 'holvane.benchmark_tournament.v1',
    runId: run.runId,
    timestamp: run.timestamp,
    timestamp_ms: report.ts,
    deckSource: run.deckSource,
    filters: report.filters ?? EMPTY_FILTERS,
    deckCount: run.deckCount,
    matchupCount: run.matchupCount,
    gamesPerMatchup: report.gamesPerMatchup,
    totalGames: report.totalGames,
    decksUsed: report.decksUsed,
    engine: report.engine,
    aiProfile: overall.profile.id,
    aiVersion: overall.version,
    aiProfileLabel: overall.profile.label,
    playerAiProfile: player.profile.id,
    playerAiVersion: player.version,
    playerAiLabel: player.profile.label,
    opponentAiProfile: opponent.profile.id,
    opponentAiVersion: opponent.version,
    opponentAiLabel: opponent.profile.label,
    leaderboard: report.leaderboard,
    matchups: report.matchups,
    anomalies: report.anomalies,
    interesting: report.interesting,
  }
  return JSON.stringify(file, null, 2)
}
