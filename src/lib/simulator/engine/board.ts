import type { PhaseKey } from '@/data/starter-decks'
import type { KeywordTag } from '@/lib/dozad-keywords'
import type { BoardSide } from '@/lib/dozad-rules'

/** One card on a board; its data is looked up by `name`. */
export type BoardCard = {
  uid: string
  /** The deck-list entry, normally a card code. */
  name: string
  rested: boolean
  /** Whether a Life card is face up. */
  revealed?: boolean
  playedThisTurn?: boolean
  cannotAttackUntil?: AttackRestriction
  grantedKeywords?: KeywordTag[]
}

export type AttackRestriction = {
  /** The side on whose board the card is. */
  ownerSide: BoardSide
  appliedAtOwnerTurn: number
  sourceName?: string
  /** The duration as worded on the card, for display. */
  duration: string
  expiresAt: 'endOfTurn' | 'ownerNextEndPhase' | 'opponentNextEndPhase'
}

/** The zones whose cards can fight and have DON!! attached. */
export type BattleZone = 'leader' | 'character'
export type ListZone = 'character' | 'stage' | 'hand' | 'deck' | 'life' | 'trash' | 'removed'
export type Zone = 'leader' | ListZone

/** The two attachment fields are set if and only if the state is `attached`. */
export type DonCard = {
  id: string
  state: 'active' | 'rested' | 'attached'
  attachedToCardUid?: string
  attachedToZone?: BattleZone
}

/** One side of a game. It is never changed in place. Index 0 is the top of deck, Life and trash. */
export type Board = {
  deck: BoardCard[]
  hand: BoardCard[]
  life: BoardCard[]
  leader: BoardCard | null
  character: BoardCard[]
  stage: BoardCard[]
  trash: BoardCard[]
  removed: BoardCard[]
  dons: DonCard[]
  /** 0 until the match starts. */
  turn: number
  /** The number of this side's first turn; 1 if missing. */
  firstTurn?: number
  phase: PhaseKey
  /** Used if the Leader's data doesn't contain its Life. */
  startingLife: number
  deckList: string
  deckName: string
  autoActivateDon: boolean
  autoAddDon: boolean
  firstPlayer: boolean
  autoRefresh: boolean
  skipFirstDraw: boolean
  firstTurnConsumed: boolean
  confirmTurnSteps: boolean
  autoPayCost: boolean
  refreshDone: boolean
  drawDone: boolean
  donDone: boolean
}

export function emptyBoard(): Board {
  return {
    deck: [],
    hand: [],
    life: [],
    leader: null,
    character: [],
    stage: [],
    trash: [],
    removed: [],
    dons: [],
    turn: 0,
    phase: 'main',
    startingLife: 5,
    deckList: '',
    deckName: '',
    autoActivateDon: true,
    autoAddDon: true,
    firstPlayer: true,
    autoRefresh: true,
    skipFirstDraw: true,
    firstTurnConsumed: false,
    confirmTurnSteps: true,
    autoPayCost: true,
    refreshDone: false,
    drawDone: false,
    donDone: false,
  }
}

/**
 * Returns the number of this side's own turns, including the current one. The rules need it, since the
 * player's `turn` also counts the enemy's opening turn.
 */
export const ownTurnNumber = ({ turn, firstTurn = 1 }: Board) => turn - firstTurn + 1

/** All zones, in the order in which they are searched for a card. */
export const ZONES: readonly Zone[] = [
  'leader',
  'character',
  'stage',
  'hand',
  'deck',
  'life',
  'trash',
  'removed',
]

export function isFieldZone(zone: Zone): boolean {
  return zone === 'leader' || zone === 'character' || zone === 'stage'
}

export function cardsIn(board: Board, zone: Zone): readonly BoardCard[] {
  if (zone !== 'leader') return board[zone]
  return board.leader ? [board.leader] : []
}

export function locate(board: Board, uid: string): { card: BoardCard; from: Zone } | undefined {
  for (const from of ZONES) {
    const card = cardsIn(board, from).find((candidate) => candidate.uid === uid)
    if (card) return { card, from }
  }
  return undefined
}

export function findOnBoard(board: Board, uid: string): BoardCard | undefined {
  return locate(board, uid)?.card
}
