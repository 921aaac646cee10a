import type { BoardSide } from '@/lib/dozad-rules'
import type { MatchTelemetry } from './selectors'
import type { MatchEndReason } from './state'

export const REASON_LABEL: Record<MatchEndReason, string> = {
  'life-zero': 'Life Zero',
  'deck-out': 'Deck Out',
  concede: 'Concede',
}

const MAX_HIGHLIGHTS = 5

export function deriveHighlights(
  winner: BoardSide,
  reason: MatchEndReason,
  telemetry: MatchTelemetry,
): string[] {
  const { turns, playerLifeRemaining, countersUsed, charactersPlayed, blockersUsed, lifeDamageDealt } =
    telemetry
  const hasWon = winner === 'player'
  const lines = [
    hasWon && turns > 0 && turns < 7 && `Match ended in under 7 turns (${turns}).`,
    hasWon && playerLifeRemaining === 1 && 'Survived with 1 life remaining.',
    reason === 'deck-out' && (hasWon ? 'Opponent decked out.' : 'You decked out.'),
    countersUsed >= 15 && `Used ${countersUsed}+ counters on defense.`,
    charactersPlayed >= 10 && `Played ${charactersPlayed}+ characters.`,
    blockersUsed >= 3 && `Triggered ${blockersUsed} blocker(s).`,
    lifeDamageDealt >= 4 && `Dealt ${lifeDamageDealt} life damage.`,
  ].filter((line) => line !== false)
  if (lines.length > 0) return lines.slice(0, MAX_HIGHLIGHTS)
  return [
    hasWon
      ? 'Clean win — keep iterating on this matchup.'
      : 'Tough loss — review the deck and try a rematch.',
  ]
}
