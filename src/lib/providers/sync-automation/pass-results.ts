import type { SetCursor } from './pass-columns'
import { describeCursor, type positionAfterPage, type SkipReason } from './pass-rules'

/**
 * Pokémon sets have a language, Riftbound sets have a code. `reason` says why a set was chosen: its lane,
 * "pinned", "latest" or "manual".
 */
type SetIdentity = {
  expansion_id: string
  name: string | null
  language_code?: string | null
  code?: string | null
  reason: string
}

export type Candidate = SetIdentity & SetCursor & { release_date: string | null }

export type PageFacts = ReturnType<typeof positionAfterPage> & {
  cards_processed: number
  prices_updated: number
  requests: number
  /** Says how many cards the provider has permanently left out, if any. */
  warning: string | null
}

export type SetOutcome = SetIdentity &
  Partial<PageFacts> & { lane?: string; trigger: string; status: 'ok' | 'error'; error?: string }

export type PassRun = {
  setsProcessed: number
  pricesImported: number
  requestsMade: number
  sets: SetOutcome[]
  errors: string[]
}

export type AutoTickResult = { ran: false; reason: SkipReason } | ({ ran: true; elapsedMs: number } & PassRun)

/** The last pass as the settings row records it, with only the fields that the page shows. */
export type PassRecord = {
  trigger?: string
  include_latest_sets?: boolean
  sets_processed?: number
  prices_imported?: number
  requests_made?: number
  sets?: SetOutcome[]
}

export function identityOf({ expansion_id, name, language_code, code, reason }: Candidate): SetIdentity {
  return { expansion_id, name, ...(code === undefined ? { language_code } : { code }), reason }
}

export type PlannedSet = SetIdentity & ReturnType<typeof describeCursor>

/** Estimates a pass over these sets. Each set takes one request, which costs one credit. */
export function planSets(candidates: Candidate[]) {
  return {
    selectedSets: candidates.map((set): PlannedSet => ({ ...identityOf(set), ...describeCursor(set) })),
    estimatedRequests: candidates.length,
    estimatedCredits: candidates.length,
  }
}
