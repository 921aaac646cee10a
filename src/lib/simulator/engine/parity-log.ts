import type { EngineAction } from './executor'

/** A comparison of the engine's result for an effect with what the practice board did. */
export type ParityEntry = {
  at: number
  label: string
  actions: EngineAction[]
  match: boolean
  diffs: { path: string; engine: unknown; observed: unknown }[]
}

export type ParityStats = { effectsTested: number; matches: number; mismatches: number }

/** Nothing writes to this log, so the audit that reads it always finds it empty. */
const PARITY_LOG: ParityEntry[] = []
const LISTENERS = new Set<() => void>()

/** Returns the live array. Copy it if you need to keep its entries. */
export function getParityReports(): ParityEntry[] {
  return PARITY_LOG
}

export function getParityStats(): ParityStats {
  const matches = PARITY_LOG.filter((entry) => entry.match).length
  return { effectsTested: PARITY_LOG.length, matches, mismatches: PARITY_LOG.length - matches }
}

export function clearParity(): void {
  PARITY_LOG.length = 0
  for (const listener of LISTENERS) listener()
}

export function subscribeParity(listener: () => void): () => void {
  LISTENERS.add(listener)
  return () => {
    LISTENERS.delete(listener)
  }
}
