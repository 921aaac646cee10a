import { MAX_STAGE } from '@/data/starter-decks'
import {
  type HardMainCategory,
  type HardPlayCard,
  hardMainBias,
  type PlayKind,
} from '@/lib/dozad-ai/hard/main-bias'
import { scorePlayedEffects } from '@/lib/dozad-ai/play-scores'
import type { BoardCard } from '@/lib/simulator/engine/board'
import { dataOf, isOfType } from '../card-data'
import { boardOf, type Table } from '../table'
import { type AiTurn, auditAiCandidate, playAction } from './audits'
import { aiCostOf, buildHardCtx } from './views'

export type PlayCandidate = HardPlayCard & {
  card: BoardCard
  fxScore: number
  /** 0 on levels below Hard, which have no `hardCategory` either. */
  hardBias: number
  hardCategory?: HardMainCategory
  score: number
}

/** Returns the cards of one kind that the rules let the enemy play, in the order of the hand. */
function listCandidates(table: Table, turn: AiTurn, kind: PlayKind): PlayCandidate[] {
  const { state } = table
  const actionType = kind === 'event' ? 'play event' : 'play card'
  // An Event is checked like a Character, so a full Character area blocks it, too
  const destination = kind === 'stage' ? 'stage' : 'character'
  const context = turn.profile === 'hard' ? buildHardCtx(state) : undefined
  return state.boards.enemy.hand
    .filter((card) => isOfType(state, card, kind))
    .filter((card) =>
      auditAiCandidate(table, turn, { actionType, card, action: playAction(state, card, destination) }),
    )
    .map((card) => {
      const play = { meta: dataOf(state, card), kind, cost: aiCostOf(state, card) }
      const fxScore = scorePlayedEffects(play.meta).score
      const bias = context && hardMainBias(play, context)
      const hardBias = bias?.bonus ?? 0
      const score = (kind === 'event' ? 0 : 10 * play.cost) + fxScore + hardBias
      return { ...play, card, fxScore, hardBias, hardCategory: bias?.category, score }
    })
}

const bestFirst = (a: PlayCandidate, b: PlayCandidate) => b.score - a.score
const cheapestFirst = (a: PlayCandidate, b: PlayCandidate) => a.cost - a.hardBias - (b.cost - b.hardBias)

/** Returns the playable Characters, best first, or the Stages if no Character can be played. */
export function rankFieldPlays(table: Table, turn: AiTurn): PlayCandidate[] {
  const characters = listCandidates(table, turn, 'character').sort(bestFirst)
  const hasStageRoom = boardOf(table, 'enemy').stage.length < MAX_STAGE
  const stages = hasStageRoom ? listCandidates(table, turn, 'stage').sort(cheapestFirst) : []
  return characters.length > 0 ? characters : stages
}

/**
 * Returns the playable Events with a positive score, best first. Those without a useful [On Play] effect are
 * left out, because the computer resolves no other effect when it plays an Event.
 */
export function rankEvents(table: Table, turn: AiTurn): PlayCandidate[] {
  return listCandidates(table, turn, 'event')
    .filter(({ fxScore, score }) => fxScore > 0 && score > 0)
    .sort(bestFirst)
}
