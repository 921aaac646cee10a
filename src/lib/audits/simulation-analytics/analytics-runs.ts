// The three runs of the AI analytics panel: each plays the chosen matchup and builds its own report.
import { failure, type Job, type Run, success, warning } from '@/lib/audits/frame/audit'
import type { SimGameResult } from '@/lib/dozad-test-runner/game-records'
import { type AiAnalyticsReport, collectAnalytics, versusLabel } from './analytics-report'
import type { NamedDeck } from './batch-metrics'
import { buildDeckInitReport, computeDeckMeta, type DeckInitReport, type DeckMeta } from './deck-init'
import { buildIntegrityReport, type GameIntegrityReport } from './game-integrity'
import { type Matchup, type PlayedChunk, playMatchups, type SideProfiles } from './play-matchups'

/**
 * `list` comes on top of the id and name that reports need, and stays with the deck when it is
 * handed on to be played.
 */
type PickedDeck = NamedDeck & { list: string }

export type BatchChoices = {
  /** Null while there is no deck to pick. */
  decks: Matchup<PickedDeck> | null
  profiles: SideProfiles
  games: number
}

const AUDIT_GAMES = 20
const NO_DECKS = 'Pick a player and enemy deck'

const refuse = ({ decks }: BatchChoices) => (decks ? undefined : failure(NO_DECKS))

/**
 * Narrows `decks` to a non-null value for the code that plays or names them. The error has the
 * same text as the refusal above, so both paths word the missing choice alike.
 */
function decksOf({ decks }: BatchChoices) {
  if (!decks) throw new Error(NO_DECKS)
  return decks
}

/**
 * Shared by all three runs. It plays a single matchup and keeps nothing itself: each caller
 * decides in `onChunk` whether to boil a chunk down or to store it.
 */
async function simulate(choices: BatchChoices, run: Run, onChunk: (chunk: PlayedChunk<PickedDeck>) => void) {
  const { profiles, games } = choices
  const matchups = [decksOf(choices)]
  // Comes before the first chunk, so that progress shows 0 of the full number of games while none
  // has finished.
  run.setProgress(0, games)
  await playMatchups(
    { matchups, gamesEach: games, chunkSize: 5, source: 'admin:ai-analytics', profiles, onChunk },
    run,
  )
}

/**
 * What passes from `load` to `build` here is the collector itself rather than a list of games,
 * which keeps a run of many games small in memory.
 */
export const analyticsRun: Job<BatchChoices, ReturnType<typeof collectAnalytics>, AiAnalyticsReport> = {
  button: { label: 'Run Games' },
  storage: { key: 'dozad_ai_analytics_v1', shape: { ts: 'number', totalGames: 'number', deckStats: 'list' } },
  refuse,
  async load(choices, run) {
    const analytics = collectAnalytics(decksOf(choices), choices.profiles, choices.games)
    // The await matters: the collector may be handed on only after the last chunk was added, since
    // `finish` would otherwise report on part of the games.
    await simulate(choices, run, ({ batch }) => analytics.add(batch))
    return analytics
  },
  build: (analytics, now) => analytics.finish(now),
  toast: ({ totalGames }) => success(`Collected telemetry for ${totalGames} games`),
  failureText: (message) => `Run failed: ${message}`,
  failureLog: '[ai-analytics] run failed',
}

/**
 * The label and the deck details are worked out at load time, so `build` can make its report
 * without the choices.
 */
type AuditedGames = { games: SimGameResult[]; label: string; metas: Matchup<DeckMeta> }

/** Plays the games for an audit. They are few enough to keep with their traces. */
async function playAuditGames(choices: BatchChoices, run: Run): Promise<AuditedGames> {
  // Checks the decks before a game is played, so a missing choice throws at once.
  const { player, enemy } = decksOf(choices)
  const chunks: PlayedChunk<PickedDeck>[] = []
  // The spread is overridden by `AUDIT_GAMES`, so an audit plays 20 games whatever number was
  // chosen, with the chosen decks and profiles.
  await simulate({ ...choices, games: AUDIT_GAMES }, run, (chunk) => chunks.push(chunk))
  // Needs at least one played chunk, as destructuring undefined would throw. The first chunk's
  // sides can stand for all of them because only one matchup was played.
  const { sides } = chunks[0]!
  return {
    games: chunks.flatMap(({ batch }) => batch.games),
    label: versusLabel({ player, enemy }),
    metas: {
      player: computeDeckMeta(player.id, player.name, sides.playerEntries, sides.playerLookups),
      enemy: computeDeckMeta(enemy.id, enemy.name, sides.enemyEntries, sides.enemyLookups),
    },
  }
}

/**
 * Words the toast of both audits. With 3 flagged of 20 it warns "3/20 games flagged"; with 0 it
 * reports success.
 */
const verdict = (audit: string, flagged: number, total: number) =>
  flagged > 0
    ? warning(`${audit} complete — ${flagged}/${total} games flagged`)
    : success(`${audit} complete — no flags across ${total} games`)

export const integrityRun: Job<BatchChoices, AuditedGames, GameIntegrityReport> = {
  button: { label: 'Audit Simulation Integrity' },
  storage: { key: 'dozad_ai_integrity_v1', shape: { ts: 'number', games: 'list', totals: 'record' } },
  refuse,
  load: playAuditGames,
  // Takes just the games and the label from the shared load; the deck details serve the deck audit
  // below.
  build: ({ games, label }, now) => buildIntegrityReport(games, label, now),
  toast: ({ totals, totalGames }) => verdict('Integrity audit', totals.flaggedGames, totalGames),
  failureText: (message) => `Integrity audit failed: ${message}`,
  failureLog: '[ai-integrity] run failed',
}

export const deckInitRun: Job<BatchChoices, AuditedGames, DeckInitReport> = {
  button: { label: 'Audit Deck Initialization' },
  storage: { key: 'dozad_ai_deckinit_v1', shape: { ts: 'number', games: 'list', playerMeta: 'record' } },
  refuse,
  load: playAuditGames,
  // Also needs `metas`, so that the games can be set against the decks they were played with.
  build: ({ games, label, metas }, now) => buildDeckInitReport(games, label, metas.player, metas.enemy, now),
  toast: ({ flaggedGames, totalGames }) => verdict('Deck init audit', flaggedGames, totalGames),
  failureText: (message) => `Deck init audit failed: ${message}`,
  failureLog: '[ai-deckinit] run failed',
}
