/*
 * Checks the shape of a batch of 1 to 500 recorded games, and fills in an empty final state and
 * the runner version `v1` where the input leaves them out.
 */
import { z } from 'zod'

export const MAX_STORED_GAMES = 500

const TraceGameSchema = z.object({
  gameIndex: z.int().min(0),
  playerFirst: z.boolean(),
  winner: z.enum(['player', 'enemy']).nullable(),
  outcome: z.string().min(1).max(64),
  totalTurns: z.int().min(0).max(1000),
  turns: z.array(z.any()).max(1000),
  finalState: z.record(z.string(), z.any()).default({}),
})

export const InputSchema = z.object({
  batchId: z.guid(),
  matchupLabel: z.string().max(255).optional(),
  runnerVersion: z.string().max(32).default('v1'),
  games: z.array(TraceGameSchema).min(1).max(MAX_STORED_GAMES),
})

export type TraceBatch = z.output<typeof InputSchema>
