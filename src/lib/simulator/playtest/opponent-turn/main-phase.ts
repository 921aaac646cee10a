/*
 * Plays the enemy's main phase: the Leader's effect, then Characters and Stages, then Events, and
 * finally the summaries for the trail. Each play is one step that ranks the hand anew, takes the
 * first candidate, pays for it, moves the card and queues its effect. Ranking and playing share a
 * step, so the player can't change the table between the two. The played candidates are collected
 * because the Hard summary needs them.
 */
import { hasTiming } from '@/lib/dozad-keywords'
import { dataOf, nameOf } from '../card-data'
import { spendDon } from '../commands/don'
import { aiCheck } from '../commands/rules-gate'
import { act, pause, type Sequence } from '../sequence'
import { appendAiTrail, boardOf, logBattle, moveCardSilently, notify, type Table } from '../table'
import { type AiTurn, playAction, warnIllegalCandidateReachedScorer } from './audits'
import { describeHand, describeHardMainPhase, describeMainPhase, describePlay } from './main-phase-trail'
import { enterPhase } from './opening-phases'
import { type PlayCandidate, rankEvents, rankFieldPlays } from './play-candidates'

const MAX_FIELD_PLAYS = 8
const MAX_EVENTS = 6

export function* playMainPhase(turn: AiTurn, { isResumed }: { isResumed: boolean }): Sequence {
  const hasActivated = yield* act((table) => {
    enterPhase(table, 'main')
    appendAiTrail(table, describeHand(table.state))
    // A resumed turn must not activate the Leader, since the interrupted run may have done so
    // already.
    return !isResumed && activateLeader(table)
  })
  if (hasActivated) yield* pause(250)

  // The order is deliberate: Events get only the DON!! that the field plays leave over. The limits
  // keep both loops finite, at 14 plays altogether.
  const played = [
    ...(yield* repeatPlays(MAX_FIELD_PLAYS, (table) => playBest(table, turn, rankFieldPlays(table, turn)))),
    ...(yield* repeatPlays(MAX_EVENTS, (table) => playBest(table, turn, rankEvents(table, turn)))),
  ]
  yield* act((table) => {
    appendAiTrail(table, describeMainPhase(table.state, turn))
    if (turn.profile === 'hard') appendAiTrail(table, describeHardMainPhase(table.state, played))
  })
}

function activateLeader(table: Table): boolean {
  const { leader } = boardOf(table, 'enemy')
  const name = leader && nameOf(table.state, leader)
  if (!leader || !hasTiming(dataOf(table.state, leader), 'ActivateMain')) {
    const reason = leader ? `${name} has no [Activate: Main] timing on file` : 'no leader on board'
    appendAiTrail(table, { phase: 'main', action: 'leader activate: skip', reason })
    return false
  }
  appendAiTrail(table, {
    phase: 'main',
    action: `activate leader: ${name}`,
    reason: '[Activate: Main] timing present',
  })
  table.run({ type: 'enqueueEffectPrompt', timing: 'ActivateMain', uid: leader.uid, side: 'enemy' })
  return true
}

function* repeatPlays(
  passes: number,
  playOne: (table: Table) => PlayCandidate | undefined,
): Sequence<PlayCandidate[]> {
  const played: PlayCandidate[] = []
  while (played.length < passes) {
    const play = yield* act(playOne)
    // Nothing playable ends this loop early, and the cards played so far are still returned.
    if (!play) break
    played.push(play)
    yield* pause(450)
  }
  return played
}

/**
 * An empty ranking gives no best card and so ends the loop in repeatPlays. A refused best card
 * ends it as well, even if other candidates were ranked behind it.
 */
function playBest(table: Table, turn: AiTurn, [best, ...others]: PlayCandidate[]): PlayCandidate | undefined {
  if (!best) return undefined
  const { card, kind, cost } = best
  // Events skip this second check; they were audited when the ranking was made, within the same
  // step. For the other kinds, the kind is also the zone that the card goes to.
  if (kind !== 'event' && !aiCheck(table, `playCard:${kind}`, playAction(table.state, card, kind))) {
    warnIllegalCandidateReachedScorer(table, 'play card', card)
    return undefined
  }

  const name = nameOf(table.state, card)
  spendDon(table, 'enemy', cost)
  if (kind === 'event') {
    moveCardSilently(table, 'enemy', card.uid, 'trash')
    logBattle(table, `played event ${name} (cost ${cost})`, undefined, 'enemy')
  } else {
    moveCardSilently(table, 'enemy', card.uid, kind, { bottom: true })
    logBattle(table, `played ${name} (cost ${cost})`, undefined, 'enemy')
    notify(table, 'info', `Enemy played ${name}`)
  }
  appendAiTrail(table, describePlay(table.state, turn, best, others))
  // The effect is queued last, when the cost is paid and the card already lies in its zone or in
  // the trash.
  table.run({ type: 'enqueueEffectPrompt', timing: 'OnPlay', uid: card.uid, side: 'enemy' })
  return best
}
