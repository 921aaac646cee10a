import type { SimCard, SimSide } from '@/lib/dozad-ai/sim-side'
import type { ThreatAssessment } from '@/lib/dozad-ai/threat'
import type { BoardSide } from '@/lib/dozad-rules'
import type { Chance } from '@/lib/simulator/engine/chance'
import type { BenchmarkParityReport } from '@/lib/simulator/engine/parity-report'
import type { CombatIntegrityReport } from './attacks/combat-integrity'
import type { SimOpening } from './build-side'
import type { GameOptions, SimIssue, SimOutcome, SimPlayAudit, SimTurnTrace } from './game-records'

/** A running headless game, which is changed in place. */
export type Game = {
  options: GameOptions
  chance: Chance
  sides: Record<BoardSide, SimSide>
  /** The cards that have left the game, since a side has no trash. */
  departed: SimCard[]
  firstSide: BoardSide
  /** A round is one turn of each side; 0 before the first turn. */
  round: number
  /** Set once the game is over. */
  ending?: { outcome: SimOutcome; winner: BoardSide | null }
  issues: SimIssue[]
  trace: SimTurnTrace[]
  openingHands: SimOpening[]
  playAudit: SimPlayAudit
  engineParity: BenchmarkParityReport
  combatIntegrity: CombatIntegrityReport
}

/** One turn, from the point of view of the side that plays it. */
export type Turn = {
  game: Game
  side: BoardSide
  me: SimSide
  op: SimSide
  /** Assessed before the first play, and used for the whole turn. */
  threat: ThreatAssessment
  trace: SimTurnTrace
}

export function recordIllegalAction(
  { game, side }: Turn,
  card: SimCard,
  reason: string,
  expected: string,
): void {
  game.issues.push({
    kind: 'illegal_action',
    side,
    phase: 'main',
    card: card.name,
    cardCode: card.code,
    reason,
    expected,
  })
}
