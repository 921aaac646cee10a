// One run of the AI test runner: checks the decks, plays the games and saves their log and traces.
import { parseDeckList } from '@/lib/deck-parser'
import {
  DeckIntegrityError,
  type DeckIntegrityReport,
  type DeckMap,
  validateDeckIntegrity,
} from '@/lib/decks/library/deck-integrity'
import type { AiProfileId } from '@/lib/dozad-ai/profile-table'
import { reportMissingCards } from '@/lib/dozad-missing-cards.functions'
import type { BoardSide } from '@/lib/dozad-rules'
import { type BatchResult, runBatch } from '@/lib/dozad-test-runner/run-batch'
import { pushAttackDecisions } from '@/lib/simulator/attack-log/attack-decision-log'
import { batchToAttackEntries } from '@/lib/simulator/attack-log/batch-entries'
import { sendTraces } from './send-traces'

/** One side's deck, as it is on the board. */
export type RunnerDeck = {
  lookups: DeckMap
  list: string
  deckName: string
  leaderCode: string | null
  leaderName: string | null
}

export type RunSettings = { games: number; stopOnError: boolean; profiles: Record<BoardSide, AiProfileId> }

export type TestRun = RunSettings & { decks: Record<BoardSide, RunnerDeck> }

/** A batch with the decks and levels that it was played with, which may differ from the current ones. */
export type RunReport = TestRun & { batch: BatchResult }

type RunListeners = {
  onIntegrity: (report: DeckIntegrityReport) => void
  onProgress: (finishedGames: number) => void
  /** Called before the traces are saved. */
  onReport: (report: RunReport) => void
}

/** How long to wait (ms) so that the page can render its busy state. */
const PAINT_PAUSE = 30

/** Throws if the games can't be played. Once there is a report, errors are only logged to the console. */
export async function runTest(
  run: TestRun,
  { onIntegrity, onProgress, onReport }: RunListeners,
): Promise<void> {
  const {
    decks: { player, enemy },
    games,
    stopOnError,
    profiles,
  } = run
  await new Promise((resolve) => setTimeout(resolve, PAINT_PAUSE))
  const integrity = await validateDeckIntegrity([player.lookups, enemy.lookups])
  onIntegrity(integrity)
  if (!integrity.ok) throw new Error(await refuse(integrity))

  const hardSides = { player: profiles.player === 'hard', enemy: profiles.enemy === 'hard' }
  const batch = runBatch({
    playerLookups: player.lookups,
    enemyLookups: enemy.lookups,
    playerEntries: entriesOf(player),
    enemyEntries: entriesOf(enemy),
    games,
    stopOnError,
    hardMain: hardSides,
    hardObserve: hardSides,
    hardCounter: hardSides,
    onProgress: (index) => onProgress(index + 1),
  })
  onReport({ ...run, batch })

  try {
    const entries = batchToAttackEntries(
      batch,
      { player: player.leaderName, enemy: enemy.leaderName },
      Date.now(),
    )
    if (entries.length > 0) pushAttackDecisions(...entries)
  } catch (error) {
    console.warn('[ai-runner] attack-log push failed', error)
  }
  await sendTraces(batch.games, `${player.leaderName || 'Player'} vs ${enemy.leaderName || 'Enemy'}`).then(
    (result) => console.log('[ai-runner] persisted traces', result),
    (error) => console.warn('[ai-runner] persistAiGameTraces failed', error),
  )
}

const entriesOf = ({ list }: RunnerDeck) => (list ? parseDeckList(list).cards : undefined)

/** Queues the unresolved codes for repair, and returns the message for the player. */
async function refuse(integrity: DeckIntegrityReport): Promise<string> {
  const { message, missingCodes } = new DeckIntegrityError(integrity)
  if (missingCodes.length === 0) return `${message}. Fix the deck list before running.`
  await reportMissingCards({ data: { codes: missingCodes } }).catch((error) =>
    console.warn('[ai-runner] reportMissingCards failed', error),
  )
  return `${message}. Queued in Admin → Missing Cards for repair.`
}
