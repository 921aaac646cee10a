import { persistAiGameTraces } from '@/lib/ai-game-traces.functions'
import type { SimGameResult } from '@/lib/dozad-test-runner/game-records'
import { MAX_STORED_GAMES, type TraceBatch } from './trace-schema'

const RUNNER_VERSION = 'v10-threat-model'

/** The turns of one game take about 0.25 MB, so 500 games in one call would take 130 MB. */
const GAMES_PER_CALL = 5

function toTrace(game: SimGameResult, gameIndex: number): TraceBatch['games'][number] {
  const { winner, outcome, finalLife, illegalActionCount, missingPatternCards, stoppedOnCards } = game
  return {
    gameIndex,
    playerFirst: game.trace[0]?.activeSide !== 'enemy',
    winner,
    outcome,
    totalTurns: game.turns,
    turns: game.trace,
    finalState: { finalLife, illegalActionCount, missingPatternCards, stoppedOnCards },
  }
}

/** Saves a batch in slices under one id, and stops at the first slice that the server rejects. */
export async function sendTraces(played: SimGameResult[], matchupLabel: string) {
  if (played.length > MAX_STORED_GAMES)
    throw new Error(`At most ${MAX_STORED_GAMES} games of a batch are stored`)
  const batch = { batchId: crypto.randomUUID(), matchupLabel, runnerVersion: RUNNER_VERSION }
  const traces = played.map(toTrace)
  let inserted = 0
  for (let start = 0; start < traces.length; start += GAMES_PER_CALL) {
    const games = traces.slice(start, start + GAMES_PER_CALL)
    const answer = await persistAiGameTraces({ data: { ...batch, games } })
    if (!answer.ok) return { ...answer, inserted }
    inserted += answer.inserted
  }
  return { ok: true, inserted, batchId: batch.batchId }
}
