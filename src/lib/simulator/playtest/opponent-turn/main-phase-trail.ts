// The entries that the main phase adds to the decision trail of the turn.

import { MAX_CHARACTERS, MAX_STAGE } from '@/data/starter-decks'
import { pluralize } from '@/lib/base/pluralize'
import { isBlocker, isRush } from '@/lib/dozad-ai/card-readers'
import { hasUsefulPlay, type PlayKind } from '@/lib/dozad-ai/hard/main-bias'
import { scorePlayedEffects } from '@/lib/dozad-ai/play-scores'
import { countActiveDon } from '@/lib/simulator/engine/don-operations'
import { dataOf, isOfType, nameOf, typeOf } from '../card-data'
import type { AiTrailEntry, PlaytestState } from '../state'
import { signed } from './attack-replay'
import type { AiTurn } from './audits'
import type { PlayCandidate } from './play-candidates'
import { aiCostOf, buildHardCtx } from './views'

const PLAY_KINDS: PlayKind[] = ['character', 'event', 'stage']

/**
 * Reads the state without changing it. The main phase calls this before the Leader's effect and
 * before any play, so the entry shows the hand and DON!! that the enemy starts from.
 */
export function describeHand(state: PlaytestState): AiTrailEntry {
  const board = state.boards.enemy
  const active = countActiveDon(board)
  const scanned = board.hand.map((card) => {
    const cost = aiCostOf(state, card)
    const type = typeOf(state, card) || '?'
    const { score } = scorePlayedEffects(dataOf(state, card))
    // A cost equal to the active DON!! is still affordable. With 3 active, a card of cost 4 gives
    // "unaffordable (cost 4 > don 3)", while one of cost 3 gives its type and effect score.
    const verdict = cost > active ? `unaffordable (cost ${cost} > don ${active})` : `${type} · fx ${score}`
    return { verdict, score, action: `${nameOf(state, card)} (${type}, cost ${cost}) → ${verdict}` }
  })
  // The score of this entry is a number of cards, found through the verdict texts: an affordable
  // card's verdict starts with its type, whereas "unaffordable" and "?" match no kind. Changing
  // the wording of the verdicts therefore changes this count.
  return {
    phase: 'main',
    action: `scan hand · ${pluralize(scanned.length, 'card')} · ${active} active DON`,
    reason: `chars on board ${board.character.length}/${MAX_CHARACTERS} · stage ${board.stage.length}/${MAX_STAGE}`,
    score: scanned.filter(({ verdict }) => PLAY_KINDS.some((kind) => verdict.startsWith(kind))).length,
    alternatives: scanned.map(({ action, score }) => ({ action, score })),
  }
}

export function describePlay(
  state: PlaytestState,
  turn: AiTurn,
  play: PlayCandidate,
  others: PlayCandidate[],
): AiTrailEntry {
  const rate = ({ kind, card, score }: PlayCandidate) => ({
    action: `play ${kind}: ${nameOf(state, card)}`,
    score,
  })
  const bias = turn.profile === 'hard' ? ` · hard-bias ${signed(play.hardBias)}` : ''
  // At most four of the other candidates are listed, in the order of the ranking, so these are the
  // next best ones.
  return {
    phase: 'main',
    ...rate(play),
    reason: `cost ${play.cost} · effect-score ${play.fxScore}${bias}`,
    alternatives: others.slice(0, 4).map(rate),
  }
}

/**
 * The legal and illegal counts are read from the turn at the moment of the call, so this belongs
 * after the last play.
 */
export function describeMainPhase({ boards: { enemy } }: PlaytestState, turn: AiTurn): AiTrailEntry {
  const reason = [
    `chars on board ${enemy.character.length}/${MAX_CHARACTERS}`,
    `hand ${enemy.hand.length}`,
    `active DON ${countActiveDon(enemy)}`,
    `legal=${turn.legalActionsConsidered} illegal=${turn.illegalActionsFiltered}`,
  ].join(' · ')
  return { phase: 'main', action: 'main phase complete', reason }
}

export function describeHardMainPhase(state: PlaytestState, played: PlayCandidate[]): AiTrailEntry {
  // The context is built from the state after the last play, so its active DON!! are those left
  // unused.
  const context = buildHardCtx(state)
  // Cards that are none of the three kinds become an empty list and vanish in the flattening.
  const hand = state.boards.enemy.hand.flatMap((card) => {
    const kind = PLAY_KINDS.find((candidate) => isOfType(state, card, candidate))
    return kind ? { meta: dataOf(state, card), kind, cost: aiCostOf(state, card) } : []
  })
  // Passing counts only if DON!! are left over and a card still in hand would have been a useful
  // play. With 0 active DON!! it is false whatever the hand holds.
  const hasPassed = context.myActiveDon > 0 && hasUsefulPlay(hand, context, { needsStageRoom: true })
  const count = (kind: PlayKind, fits = (_: PlayCandidate) => true) =>
    played.filter((play) => play.kind === kind && fits(play)).length
  const removals = (category: string) => count('event', (play) => play.hardCategory === category)
  // The last pair turns two booleans into digits: after two plays with nothing useful left in
  // hand, it reads "0/1".
  const reason = [
    `chars=${count('character')} ev=${count('event')} stg=${count('stage')}`,
    `blockers=${count('character', ({ meta }) => isBlocker(meta))}`,
    `rush=${count('character', ({ meta }) => isRush(meta))}`,
    `removal(value/waste)=${removals('removal_value')}/${removals('removal_wasted')}`,
    `unusedDON=${context.myActiveDon} passedWithUsefulPlay=${hasPassed}`,
    `passGuard(t/p)=${Number(hasPassed)}/${Number(played.length > 0)}`,
  ].join(' ')
  return { phase: 'main', action: 'hard-main-summary', reason, score: played.length }
}
