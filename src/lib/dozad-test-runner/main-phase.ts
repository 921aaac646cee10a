/*
 * Plays out the main phase of one side's turn. Each pass lists the playable cards in hand, scores
 * them, takes the highest total, checks it once more, pays for it and then runs its effects. All
 * of this changes the sides and the trace in place, so every pass starts from the current hand,
 * board and DON!!. If the Hard bias is on for the side, it shifts the scores and fills its own
 * telemetry.
 */
import { MAX_CHARACTERS, MAX_STAGE } from '@/data/starter-decks'
import {
  buildHardMainContext,
  type HardMainCategory,
  type HardMainContext,
  hardMainBias,
} from '@/lib/dozad-ai/hard/main-bias'
import {
  emptyHardMainTurnTelemetry,
  recordHardMainEnd,
  recordHardPlay,
} from '@/lib/dozad-ai/hard/main-telemetry'
import { addTerms, highest, type ScoreBreakdown } from '@/lib/dozad-ai/score-sheet'
import type { SimCard, SimSide } from '@/lib/dozad-ai/sim-side'
import { otherSide } from '@/lib/dozad-rules'
import { tryEffectAutomation } from './effects/automation'
import { recordIllegalAction, type Turn } from './game'
import {
  buildPlayCandidates,
  CANDIDATE_SOURCE,
  checkPlay,
  listPlayables,
  type PlayCandidate,
} from './play-candidates'

type Play = PlayCandidate & ScoreBreakdown & { category: HardMainCategory }

/** Plays the best legal card, however low its score, until there is no legal card or no active DON!! left. */
export function playMainPhase(turn: Turn): void {
  const { game, side, me, trace } = turn
  // The presence of `trace.hardMain` is what switches the bias on in `pickPlay`, so it must be set
  // before the first pass.
  if (game.options.hardMain?.[side] === true) {
    trace.hardMain = { ...emptyHardMainTurnTelemetry(), mainPhaseEvaluationPerformed: true }
  }

  // Each free card is played only once a turn. Otherwise, one that returns itself to the hand would be played
  // forever.
  const playedForFree = new Set<SimCard>()
  while (me.activeDon > 0 && !isOutOfRoom(me)) {
    const playables = listPlayables(me.hand.filter((card) => !playedForFree.has(card)))
    const play = pickPlay(turn, buildPlayCandidates(turn, playables))
    if (!play) {
      // After an earlier play, the reason of that play is kept.
      if (!trace.selected) trace.reason = 'no legal plays'
      break
    }
    if (!passesCommitCheck(turn, play)) {
      // The side that tried the refused play loses. The game ends here, without the closing
      // telemetry.
      game.ending = { outcome: 'illegal_state', winner: otherSide(side) }
      return
    }
    // Remembers the card object itself, so the card is still recognised when an effect puts it
    // back into the hand.
    if (play.cost === 0) playedForFree.add(play.meta)
    // The card must be on its side before its effects run, because they may rest, trash or return
    // it.
    commitPlay(turn, play)
    tracePlay(turn, play)
    tryEffectAutomation(turn, play.meta)
  }
  if (trace.hardMain) recordHardMainEnd(trace.hardMain, listPlayables(me.hand), hardContextOf(turn))
}

/**
 * Stops early only if both areas are full and no event is in hand, since an event takes up no
 * place.
 */
function isOutOfRoom({ characters, stages, hand }: SimSide): boolean {
  return (
    characters.length >= MAX_CHARACTERS &&
    stages.length >= MAX_STAGE &&
    !hand.some(({ type }) => type === 'EVENT')
  )
}

function hardContextOf({ game, me, op }: Turn): HardMainContext {
  return buildHardMainContext(
    {
      myLife: me.life.length,
      myHandSize: me.hand.length,
      myCharacterCount: me.characters.length,
      myStageCount: me.stages.length,
      myActiveDon: me.activeDon,
    },
    { life: op.life.length, hasLeader: op.leader !== null, characters: op.characters },
    game.round,
  )
}

const NO_BIAS = { bonus: 0, category: 'neutral' } as const

function pickPlay(turn: Turn, candidates: PlayCandidate[]): Play | undefined {
  const { hardMain } = turn.trace
  // Adds up over the passes, so a card that stays in hand is counted again each time.
  if (hardMain) hardMain.mainPhaseCardsConsidered += candidates.length
  const context = hardMain && hardContextOf(turn)
  const plays = candidates.map((candidate) => {
    const { bonus, category } = context ? hardMainBias(candidate, context) : NO_BIAS
    // Starts from the candidate's own score and leaves its trace unchanged, so the bias shows only
    // in the play's total and breakdown.
    const unbiased = { total: candidate.trace.score, breakdown: candidate.trace.breakdown }
    return { ...candidate, ...addTerms([['hard_bias', bonus, bonus !== 0]], unbiased), category }
  })
  return highest(plays, (play) => play.total)
}

/** Catches scorers that pick a play which the rules refuse. No known case fails this check. */
function passesCommitCheck(turn: Turn, play: Play): boolean {
  const { meta: card, cost } = play
  if (!checkPlay(turn, play).allowed) {
    const reason = `AI SCORER BYPASS BUG · action type: playCard · card: ${card.name} · cost: ${cost} · active DON: ${turn.me.activeDon} · source function: ${CANDIDATE_SOURCE}`
    recordIllegalAction(turn, card, reason, 'Only legality-approved actions may reach commit.')
    return false
  }
  // Compares objects, not names: another copy of the same card in hand doesn't count.
  if (!turn.me.hand.includes(card)) {
    const reason = 'Chosen play action no longer exists in hand.'
    recordIllegalAction(turn, card, reason, 'Scored action must still exist at commit time.')
    return false
  }
  return true
}

function commitPlay({ game, me }: Turn, { meta: card, kind, cost }: Play): void {
  // Removes just this object, so other copies with the same name stay in hand.
  me.hand = me.hand.filter((other) => other !== card)
  me.activeDon -= cost
  card.playedThisTurn = true
  card.rested = false
  // An event goes straight to the departed cards, while a Character or stage stays on its side.
  const destinations = { character: me.characters, stage: me.stages, event: game.departed }
  destinations[kind].push(card)
  game.playAudit.playsByType[kind]++
}

function tracePlay(turn: Turn, play: Play): void {
  const { trace } = turn
  const { name, code, cost } = play.meta
  // Runs after the commit, so the context already has the smaller hand and the DON!! left after
  // paying.
  if (trace.hardMain) recordHardPlay(trace.hardMain, { ...play, name }, hardContextOf(turn))
  // The plus sign only joins the terms, so a negative term reads "+-10"
  const terms = Object.entries(play.breakdown).map(([label, points]) => `+${points} ${label}`)
  // Each play overwrites the one before, so the trace ends with the last card. The cost is the one
  // on the card, whereas `commitPlay` charges the cost of the play.
  trace.selected = { card: name, cardCode: code, cost, score: play.total }
  trace.reason = `weighted score ${play.total} (${terms.join(', ')})`
}
