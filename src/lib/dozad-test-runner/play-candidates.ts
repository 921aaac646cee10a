/*
 * Turns the cards of a hand into plays that the computer side can choose from. A card first gets
 * its play kind, then a legality check against the side's board and DON!!, and then a score summed
 * from its present value, its future value and its answer to the threat. Refused plays are scored,
 * counted and traced like legal ones, and are dropped at the very end. The counters live in the
 * game and the traces in the turn, so a call changes both.
 */
import type { HardPlayCard, PlayKind } from '@/lib/dozad-ai/hard/main-bias'
import { scoreFutureValue, scorePlay } from '@/lib/dozad-ai/play-scores'
import type { SimCard } from '@/lib/dozad-ai/sim-side'
import { scoreThreatResponse } from '@/lib/dozad-ai/threat'
import { type LegalityResult, validatePlayCard } from '@/lib/dozad-rules'
import type { Turn } from './game'
import type { SimCandidateTrace } from './game-records'

/** A card of a kind that can be played. */
export type Playable = HardPlayCard & { meta: SimCard }

/**
 * `trace` is the same object that may also sit in the turn's trace, so a change to it shows in
 * both places.
 */
export type PlayCandidate = Playable & { trace: SimCandidateTrace }

/** Name of this step in audits and issues. */
export const CANDIDATE_SOURCE = 'simulateGame.buildPlayCandidates'

/**
 * The limit holds per call of `buildPlayCandidates`: a second call in the same turn appends up to
 * five more.
 */
const TRACED_CANDIDATES = 5

/**
 * Types are matched exactly, in upper case. A card of another type, such as a Leader, has no entry
 * and never becomes a playable.
 */
const KINDS = new Map<string, PlayKind>([
  ['CHARACTER', 'character'],
  ['EVENT', 'event'],
  ['STAGE', 'stage'],
])

export function listPlayables(hand: readonly SimCard[]): Playable[] {
  return hand
    .filter((card) => KINDS.has(card.type))
    .map((card) => ({ meta: card, kind: KINDS.get(card.type)!, cost: card.cost }))
}

export function checkPlay({ side, me }: Turn, { kind, cost }: Playable): LegalityResult {
  // The acting side also owns the turn and the phase is always main, so the answer depends on the
  // room on the board and the DON!!.
  return validatePlayCard({
    actor: side,
    turnOwner: side,
    phase: 'main',
    destination: kind === 'stage' ? 'stage' : 'character',
    // An event takes no room, so it can only be refused for its cost
    characterCount: kind === 'event' ? 0 : me.characters.length,
    stageCount: me.stages.length,
    activeDon: me.activeDon,
    cost,
  })
}

/** Scores, audits and traces the playables, and returns the legal ones in the same order. */
export function buildPlayCandidates(turn: Turn, playables: Playable[]): PlayCandidate[] {
  const candidates = playables.map((playable) => ({ ...playable, trace: scoreCandidate(turn, playable) }))
  const traces = candidates.map(({ trace }) => trace)
  for (const trace of traces) audit(turn, trace)
  // The sort reorders `traces` but not `candidates`, so the result keeps the order of the
  // playables. Illegal plays compete for the traced places too.
  turn.trace.candidates.push(...traces.sort((a, b) => b.score - a.score).slice(0, TRACED_CANDIDATES))
  return candidates.filter(({ trace }) => trace.legal)
}

function scoreCandidate(turn: Turn, playable: Playable): SimCandidateTrace {
  const { me, op, threat } = turn
  const card = playable.meta
  const legality = checkPlay(turn, playable)
  const present = scorePlay(card, { op })
  const future = scoreFutureValue(card, { me, remainingHand: me.hand })
  const response = scoreThreatResponse(card, threat, { op })
  // The prefix keeps a future label from overwriting the same label of the present score once both
  // are merged into one breakdown.
  const nextTurn = Object.entries(future.breakdown).map(
    ([label, points]) => [`next: ${label}`, points] as const,
  )
  return {
    card: card.name,
    cardCode: card.code,
    cost: card.cost,
    score: present.total + future.total + response.bonus,
    breakdown: { ...present.breakdown, ...Object.fromEntries(nextTurn), ...response.breakdown },
    presentScore: present.total,
    futureValue: future.total,
    futureBreakdown: future.breakdown,
    legal: legality.allowed,
    ...(!legality.allowed && { illegalReason: legality.reason }),
    candidateType: playable.kind,
  }
}

/**
 * Counts a candidate once as built and once as either legal or filtered, so built equals legal
 * plus filtered for the whole game, both sides together.
 */
function audit({ game: { playAudit }, side, me }: Turn, candidate: SimCandidateTrace): void {
  playAudit.candidatesBuilt++
  playAudit.candidatesByType[candidate.candidateType]++
  if (candidate.legal) {
    playAudit.legalCandidates++
    return
  }
  playAudit.illegalFiltered++
  playAudit.filtered.push({
    side,
    card: candidate.card,
    cost: candidate.cost,
    activeDon: me.activeDon,
    reason: candidate.illegalReason || 'play blocked',
    source: CANDIDATE_SOURCE,
  })
}
