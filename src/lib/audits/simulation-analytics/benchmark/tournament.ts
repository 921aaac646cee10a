/*
 * Plays each selected deck against each other one from both sides and turns the games into a
 * benchmark report. `playTournament` collects game summaries per matchup while the chunks come in,
 * and `buildBenchmarkReport` then derives the rows, ranking, anomalies and confidence from that
 * collection without playing anything. `tournamentRun` ties the two together as a job, along with
 * its button, storage and messages. A run that stops early still yields a report, built from the
 * matchups that have begun.
 */
import { type Job, type Run, success } from '@/lib/audits/frame/audit'
import { sumOf } from '@/lib/base/sum-of'
import type { DeckFilters, LibraryDeck } from '@/lib/decks/library/library-deck'
import { AI_PROFILES } from '@/lib/dozad-ai/profile-table'
import { materializeSideCards } from '@/lib/dozad-test-runner/build-side'
import type { CoverageReport } from '@/lib/simulator/effect-text/coverage'
import { computeDeckConfidence } from '../deck-confidence'
import { type GameSummary, summarizeGame } from '../game-summary'
import { mergeCoverageReports } from '../merge-coverage'
import { type Matchup, type PlayedChunk, playMatchups, type SideProfiles } from '../play-matchups'
import type { PoolSource } from '../use-deck-pool'
import { buildAnomalies } from './anomalies'
import { type BenchmarkReport, countMatchups } from './benchmark-report'
import { buildInteresting } from './interesting-games'
import { buildEngineHealth, buildLeaderboard, buildMatchupStats, matchupLabel } from './matchup-stats'

/**
 * Applies to each ordered pair, so the total grows with the square of the decks: 4 decks make 12
 * matchups and 240 games.
 */
export const DEFAULT_GAMES_PER_MATCHUP = 20

export type TournamentChoices = {
  decks: LibraryDeck[]
  source: PoolSource
  filters: DeckFilters
  profiles: SideProfiles
}

type PlayedMatchup = Matchup<LibraryDeck> & { games: GameSummary[]; coverage: CoverageReport }

type PlayedTournament = TournamentChoices & {
  played: PlayedMatchup[]
  stoppedEarly: boolean
  /** Distinguishes the ids of two runs that end in the same millisecond. */
  idSuffix: string
}

/**
 * Pairs each deck with the others in both orders, so 3 decks give 6 matchups and a single deck
 * gives none. Decks are told apart by object identity, not by id.
 */
const roundRobin = (decks: LibraryDeck[]) =>
  decks.flatMap((player) => decks.filter((enemy) => enemy !== player).map((enemy) => ({ player, enemy })))

const labelOf = ({ player, enemy }: Matchup<LibraryDeck>) =>
  matchupLabel({ deckAName: player.deck_name, deckBName: enemy.deck_name })

/**
 * Rebuilds both sides from the chunk's entries to find the leaders. A side without a leader gives
 * undefined.
 */
const leaderCodesOf = (sides: PlayedChunk<LibraryDeck>['sides']) => ({
  player: materializeSideCards(sides.playerLookups, { entries: sides.playerEntries }).leader?.code,
  enemy: materializeSideCards(sides.enemyLookups, { entries: sides.enemyEntries }).leader?.code,
})

/**
 * Plays the round robin and gathers the results. The progress total is the full plan, so an early
 * stop leaves the last reported count below it.
 */
async function playTournament(choices: TournamentChoices, run: Run): Promise<PlayedTournament> {
  const matchups = roundRobin(choices.decks)
  const planned = matchups.length * DEFAULT_GAMES_PER_MATCHUP
  // Keyed by the matchup object itself, so `onChunk` must receive the very objects made by
  // `roundRobin`; a copy would start a second entry. A matchup that never delivers a chunk has no
  // entry and gets no row in the report.
  const played = new Map<Matchup<LibraryDeck>, PlayedMatchup>()
  let stoppedEarly = false
  run.setProgress(0, planned, 'Resolving decks…')
  const total = await playMatchups(
    {
      matchups,
      gamesEach: DEFAULT_GAMES_PER_MATCHUP,
      chunkSize: 5,
      source: 'admin:benchmark-tournament',
      profiles: choices.profiles,
      phaseOf: (matchup, place) => `Matchup ${place + 1}/${matchups.length} · ${labelOf(matchup)}`,
      // A matchup can arrive in several chunks, so its new games are added after the earlier ones.
      // That order later gives the games their numbers.
      onChunk({ matchup, batch, sides }) {
        const leaders = leaderCodesOf(sides)
        const earlier = played.get(matchup)?.games ?? []
        const games = [...earlier, ...batch.games.map((game) => summarizeGame(game, leaders))]
        // The games pile up, but the coverage of the latest chunk replaces the one before, so that
        // each matchup adds a single report to the merge.
        played.set(matchup, { ...matchup, games, coverage: batch.coverage })
        // Once true it stays true, whatever later chunks say.
        stoppedEarly ||= batch.stoppedEarly
      },
    },
    run,
  )
  run.setProgress(total, planned, 'Aggregating…')
  await run.pause()
  // The random text can be shorter than six characters and is then filled up: 0.5 is "0.i" in base
  // 36 and becomes "i00000". It is drawn here and not in the build step, so the same tournament
  // and time give the same run id.
  const idSuffix = Math.random().toString(36).slice(2, 8).padEnd(6, '0')
  return { ...choices, played: [...played.values()], stoppedEarly, idSuffix }
}

function buildBenchmarkReport(tournament: PlayedTournament, now: Date): BenchmarkReport {
  const { played, profiles, stoppedEarly } = tournament
  const decksUsed = tournament.decks.map(({ id, deck_name, source }) => ({ id, name: deck_name, source }))
  const matchups = played.map(({ player, enemy, games }) =>
    buildMatchupStats({ deckA: player.id, deckB: enemy.id }, player.deck_name, enemy.deck_name, games),
  )
  // Flattens the games for the anomaly and highlight lists. Numbering restarts at 1 in each
  // matchup, so an id is only unique together with the two deck ids in it.
  const games = played.flatMap((matchup) =>
    matchup.games.map((game, place) => ({
      game,
      matchup: labelOf(matchup),
      gameId: `${matchup.player.id}-vs-${matchup.enemy.id}#${place + 1}`,
    })),
  )
  const coverages = played.map((matchup) => matchup.coverage)
  // Changes null to undefined, which `confidence` below then passes on when there is no coverage
  // to rate.
  const coverage = mergeCoverageReports(coverages, now) ?? undefined
  const [player, opponent] = [AI_PROFILES[profiles.player], AI_PROFILES[profiles.enemy]]
  // Comes from the number of decks, not from the matchups played. The requested games therefore
  // stay at the full plan, and an incomplete run lowers the confidence.
  const matchupCount = countMatchups(decksUsed.length)
  return {
    runId: `bench-${now.getTime().toString(36)}-${tournament.idSuffix}`,
    ts: now.getTime(),
    deckSource: tournament.source,
    filters: tournament.filters,
    decksUsed,
    deckCount: decksUsed.length,
    matchupCount,
    gamesPerMatchup: DEFAULT_GAMES_PER_MATCHUP,
    totalGames: games.length,
    leaderboard: buildLeaderboard(matchups),
    matchups,
    anomalies: buildAnomalies(games),
    interesting: buildInteresting(games),
    engine: buildEngineHealth(matchups, decksUsed),
    scope: 'full',
    aiProfile: player.id,
    aiVersion: player.version,
    playerAiProfile: player.id,
    playerAiVersion: player.version,
    opponentAiProfile: opponent.id,
    opponentAiVersion: opponent.version,
    confidence:
      coverage &&
      computeDeckConfidence({
        coverage,
        totalGames: games.length,
        requestedGames: matchupCount * DEFAULT_GAMES_PER_MATCHUP,
        illegalStateGames: sumOf(matchups, (matchup) => matchup.victoryIllegal),
        stoppedEarly,
      }),
  }
}

export const tournamentRun: Job<TournamentChoices, PlayedTournament, BenchmarkReport> = {
  button: { label: 'Run Full Tournament' },
  storage: {
    key: 'dozad_benchmark_tournament_v1',
    shape: { ts: 'number', decksUsed: 'list', matchups: 'list', engine: 'record' },
  },
  load: playTournament,
  build: buildBenchmarkReport,
  toast: ({ totalGames, anomalies }) =>
    success(`Benchmark complete — ${totalGames} games, ${anomalies.length} anomaly type(s)`),
  failureText: (message) => `Benchmark failed: ${message}`,
  failureLog: '[benchmark-tournament] failed',
}
