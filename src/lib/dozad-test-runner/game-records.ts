// Input and output of headless games. Results are saved and exported as JSON, so the order of their fields
// matters.
import type { HardCounterTurnTelemetry } from '@/lib/dozad-ai/hard/counter-telemetry'
import type { PlayKind } from '@/lib/dozad-ai/hard/main-bias'
import type { HardMainTurnTelemetry } from '@/lib/dozad-ai/hard/main-telemetry'
import type { Breakdown } from '@/lib/dozad-ai/score-sheet'
import type { BoardSide } from '@/lib/dozad-rules'
import type { BenchmarkParityReport } from '@/lib/simulator/engine/parity-report'
import type { CombatIntegrityReport } from './attacks/combat-integrity'
import type { SimAttackEval, SimDonPhase } from './attacks/records'
import type { DeckLookups, SimOpening } from './build-side'

type PerSide<Value> = Partial<Record<BoardSide, Value>>

export type AttackVariant = 'current' | 'aggressive_don' | 'random_target'

export type GameOptions = {
  playerLookups: DeckLookups
  enemyLookups: DeckLookups
  /** One name for each physical copy. */
  playerEntries?: readonly string[]
  enemyEntries?: readonly string[]
  /** The number of rounds after which the game ends without a winner. */
  maxTurns?: number
  /** If missing, each game chooses the first player at random. */
  playerFirst?: boolean
  /** Adds the Hard bias to the side's plays: the only Hard switch that changes a game. */
  hardMain?: PerSide<boolean>
  /** Records what the Hard attack choice would do. */
  hardObserve?: PerSide<boolean>
  /** Records what the Hard counter planner would do while the side defends. */
  hardCounter?: PerSide<boolean>
  aiProfiles?: PerSide<AttackVariant>
}

export type SimOptions = GameOptions & {
  games: number
  /** Stops after the first game with an illegal action or state. */
  stopOnError?: boolean
  onProgress?: (index: number, result: SimGameResult) => void
}

export type SimOutcome = `${BoardSide}_won` | `deck_out_${BoardSide}` | 'max_turns' | 'illegal_state'

export type SimGameResult = {
  outcome: SimOutcome
  winner: BoardSide | null
  /** The round in which the game ended, or 0 if it couldn't start. */
  turns: number
  finalLife: Record<BoardSide, number>
  finalDeck: Record<BoardSide, number>
  issues: SimIssue[]
  trace: SimTurnTrace[]
  /** The player's opening hand, then the enemy's. */
  openingHands: SimOpening[]
  playAudit: SimPlayAudit
  /** Always empty, and `manualActionCount` is always 0: nothing in a headless game waits for a person. */
  stoppedOnCards: string[]
  missingPatternCards: string[]
  illegalActionCount: number
  manualActionCount: number
  suggestion: string
  engineParity: BenchmarkParityReport
  combatIntegrity: CombatIntegrityReport
}

export type SimIssue = {
  kind: 'illegal_action' | 'missing_pattern' | 'partial_effect_warning' | 'stoppage' | 'manual_prompt'
  side?: BoardSide
  phase?: 'main'
  card?: string
  cardCode?: string
  reason: string
  /** What should have happened. */
  expected?: string
  patternType?: string
  effectText?: string
  debug?: MissingPatternDebug
}

export type MissingPatternDebug = {
  sourceFn: string
  finalStepKinds: string[]
  acceptedKinds: (string | null)[]
  recognizedCount: number
  coverageRecognized: number
  localRecognized: number
}

export type SimSideSummary = {
  leader: string | null
  characters: string[]
  lifeCount: number
  deckCount: number
}

/** One turn of one side. The board, the hand size and the DON!! are recorded before its first play. */
export type SimTurnTrace = {
  turn: number
  activeSide: BoardSide
  board: { me: SimSideSummary; op: SimSideSummary }
  handSize: number
  activeDon: number
  totalDon: number
  /** The five best candidates each time the main phase looked for a play, even if none was legal. */
  candidates: SimCandidateTrace[]
  /** The last card played. */
  selected: { card: string; cardCode: string; cost: number; score: number } | null
  reason: string
  attackEvals: SimAttackEval[]
  endOfTurn: { handSize: number; activeDon: number; charactersCount: number; myLife: number; opLife: number }
  opponentThreatScore: number
  threatBreakdown: Breakdown
  projectedEnemyAttacks: number
  projectedEnemyLethalRisk: number
  defensiveReason: string
  hardMain?: HardMainTurnTelemetry
  donPhase?: SimDonPhase
  /** Telemetry of the side that defended in this turn. */
  hardCounterDefense?: HardCounterTurnTelemetry
}

export type SimCandidateTrace = {
  card: string
  cardCode: string
  cost: number
  /** Excludes the Hard bias. */
  score: number
  breakdown: Breakdown
  presentScore: number
  futureValue: number
  futureBreakdown: Breakdown
  legal: boolean
  illegalReason?: string
  candidateType: PlayKind
}

export type SimPlayAudit = {
  candidatesBuilt: number
  legalCandidates: number
  illegalFiltered: number
  filtered: {
    side: BoardSide
    card: string
    cost: number
    activeDon: number
    reason: string
    source: string
  }[]
  candidatesByType: Record<PlayKind, number>
  playsByType: Record<PlayKind, number>
}
