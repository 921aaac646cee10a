import type { PhaseKey } from '@/data/starter-decks'
import type { AiAttackDecision } from '@/lib/dozad-ai/attack-choice'
import { emptyHardBlockerTelemetry, type HardBlockerTelemetry } from '@/lib/dozad-ai/hard/defense'
import type { BoardSide, LegalityResult } from '@/lib/dozad-rules'
import type { CardLookups } from '@/lib/one-piece-cards'
import { type BattleZone, type Board, emptyBoard, type Zone } from '@/lib/simulator/engine/board'
import type { Command } from './commands/command'
import { type EffectState, NO_EFFECTS } from './effects/effect-state'
import { DEFAULT_PREFERENCES, type Preferences } from './preferences'

export type BattleLogKind =
  'turn' | 'phase' | 'refresh' | 'draw' | 'don' | 'attack' | 'counter' | 'ko' | 'life' | 'rest'

export type BattleLogEntry = {
  id: string
  /** The player's turn number, even for the enemy's lines. */
  turn: number
  text: string
  at: number
  kind?: BattleLogKind
  side: BoardSide | 'system'
}

export type AuditEntry = { id: number; at: number; action: string } & Omit<LegalityResult, 'canOverride'>

export type AiTrailEntry = {
  phase: 'draw' | 'don' | 'main' | 'attack' | 'defense' | 'end'
  action: string
  reason: string
  score?: number
  alternatives?: { action: string; score: number }[]
}

export type BoardSnapshot = { id: string; label: string; at: number; board: Board }

/**
 * Choices in the hub that are saved nowhere else. The decks' names are in the boards, the level in the
 * preferences.
 */
export type MatchInfo = {
  starting: 'first' | 'second' | 'random'
  matchType: 'quick' | 'matchup'
}

export type MatchEndReason = 'life-zero' | 'deck-out' | 'concede'

export type DeckText = { list: string; name: string }

/** A deck load with all its parameters, so that "Retry" repeats it exactly. */
export type DeckLoad =
  | { kind: 'deck'; side: BoardSide; deck: DeckText; life: number }
  | { kind: 'match'; decks: Record<BoardSide, DeckText>; playerFirst?: boolean; rematch?: boolean }

export type PrepStep = { id: string; label: string; status: 'pending' | 'active' | 'done' }

export type ConfirmRequest = {
  title: string
  body: string
  actionLabel: string
  danger?: boolean
  onConfirm: Command
}

/** A move of one of the player's cards. It does nothing once the card has left `from`. */
export type Move = { uid: string; from: Zone; to: Zone; bottom?: boolean }

/** A move that may have to wait until there is room. Its `cost` is paid only when the card arrives. */
export type Placement = Move & { cost?: number }

export type DefenseRequest = {
  attackerName: string
  attackerPower: number
  targetKind: BattleZone
  targetUid?: string
  targetName: string
  /** The target's power including its DON!!, before counters. */
  targetBasePower: number
  attackerUnblockable: boolean
  attackerDoubleAttack: boolean
  attackerBanish: boolean
}

export type DefenseDecision =
  | { action: 'block'; blockerUid: string; counterUids: string[] }
  | { action: 'counter'; counterUids: string[] }
  | { action: 'accept' }

export type Layout = 'desktop' | 'portrait' | 'landscape'

/** What is open or folded on the page. The rules don't depend on it, except for `picker.isPaid`. */
export type ViewState = {
  hubOpen: boolean
  loaderOpen: boolean
  loadTarget: BoardSide
  settingsOpen: boolean
  moreOpen: boolean
  enemyCollapsed: boolean
  donCollapsed: boolean
  handCollapsed: boolean
  logCollapsed: boolean
  revealEnemyHand: boolean
  cardDetailUid: string | null
  /** The card whose controls are shown. After "Pay Cost" there, `isPaid` makes playing it free. */
  picker: { uid: string; from: Zone; isPaid?: boolean } | null
  /** The id of the tapped DON!!. */
  donPicker: string | null
}

/** The state of a running game, which is reset before the next one. */
export const IDLE_GAME_STATE = {
  aiThinking: false,
  aiCurrentPhase: null as PhaseKey | null,
  attackerSel: null as { uid: string; zone: BattleZone } | null,
  /** True from the computer's declaration of an attack until its damage is dealt. */
  isUnderAttack: false,
  confirmation: null as ConfirmRequest | null,
  replacePicker: null as Placement | null,
  pendingDefense: null as DefenseRequest | null,
  /** In the order in which they were chosen. */
  defSelectedCounters: [] as string[],
  defSelectedBlocker: null as string | null,
  /** The player's decision, until the opponent's turn has read it. */
  defenseAnswer: null as DefenseDecision | null,
  modalTransitionLock: false,
  /** What the player has done since the match began. */
  tally: {
    cardsPlayed: 0,
    charactersPlayed: 0,
    countersUsed: 0,
    blockersUsed: 0,
    /** DON!! that were rested for costs or by effects. */
    donSpent: 0,
    lifeDamageDealt: 0,
  },
}

/** The state of one visit to the practice board: plain data, never mutated. */
export type PlaytestState = typeof IDLE_GAME_STATE &
  EffectState & {
    /** Whether storage has been read. Nothing is saved before that. */
    hydrated: boolean
    boards: Record<BoardSide, Board>
    lookups: CardLookups
    turnOwner: BoardSide
    matchInfo: MatchInfo | null
    matchWinner: BoardSide | null
    matchEndReason: MatchEndReason
    /** The player's turn in which the match ended. The board itself may have moved on to the next turn. */
    matchEndTurn: number
    preferences: Preferences
    isAdmin: boolean
    view: ViewState
    /** The layouts that have appeared in this visit, and so have set which sections are folded. */
    layoutsSeen: Layout[]
    isLandscapeTipArmed: boolean
    /** Newest first, like the two logs below. */
    snapshots: BoardSnapshot[]
    battleLog: BattleLogEntry[]
    auditLog: AuditEntry[]
    auditCount: number
    overrideCount: number
    lastValidation: LegalityResult | null
    lastBlocked: LegalityResult | null
    deckLoading: boolean
    deckLoadingStage: string | null
    deckLoadingError: string | null
    prepChecklist: PrepStep[] | null
    lastDeckLoad: DeckLoad | null
    lastAiDecision: AiAttackDecision | null
    /** Oldest first. */
    aiDecisionTrail: AiTrailEntry[]
    hardBlockerTelemetry: HardBlockerTelemetry
    lastEndActionAt: number | null
    lastAutoAiDispatch: string
    /** Counters used as React keys: incrementing one replays its animation. */
    shuffleTick: number
    donTick: number
  }

export function initialState(): PlaytestState {
  return {
    ...IDLE_GAME_STATE,
    ...NO_EFFECTS,
    hydrated: false,
    boards: { player: emptyBoard(), enemy: emptyBoard() },
    lookups: {},
    turnOwner: 'player',
    matchInfo: null,
    matchWinner: null,
    matchEndReason: 'life-zero',
    matchEndTurn: 0,
    preferences: DEFAULT_PREFERENCES,
    isAdmin: false,
    view: {
      hubOpen: true,
      loaderOpen: false,
      loadTarget: 'player',
      settingsOpen: false,
      moreOpen: false,
      enemyCollapsed: false,
      donCollapsed: false,
      handCollapsed: false,
      logCollapsed: true,
      revealEnemyHand: false,
      cardDetailUid: null,
      picker: null,
      donPicker: null,
    },
    layoutsSeen: [],
    isLandscapeTipArmed: false,
    snapshots: [],
    battleLog: [],
    auditLog: [],
    auditCount: 0,
    overrideCount: 0,
    lastValidation: null,
    lastBlocked: null,
    deckLoading: false,
    deckLoadingStage: null,
    deckLoadingError: null,
    prepChecklist: null,
    lastDeckLoad: null,
    lastAiDecision: null,
    aiDecisionTrail: [],
    hardBlockerTelemetry: emptyHardBlockerTelemetry(),
    lastEndActionAt: null,
    lastAutoAiDispatch: 'idle',
    shuffleTick: 0,
    donTick: 0,
  }
}
