/*
 * Runs a list of game actions against a board and reports what happened to each one. Every action
 * is first checked against the board as the earlier actions left it, then handed to the card or
 * DON!! operations, whose returned board becomes the input of the next action. Failures are
 * returned as data with a code and a reason, and the log is written from the results at the end.
 * Telling "ok" from "noop" often depends on an operation returning the same board object when it
 * changes nothing.
 */
import type { KeywordTag } from '@/lib/dozad-keywords'
import { type BattleZone, type Board, type BoardCard, type ListZone, locate, type Zone } from './board'
import * as cards from './card-operations'
import * as dons from './don-operations'

/**
 * A new kind needs a case in applyOne, which has no default. validatePrerequisite does have one,
 * so there a kind without a case passes unchecked.
 */
export type EngineAction =
  | { kind: 'draw' | 'addDon' | 'search' | 'mill'; n: number }
  | { kind: 'gainLife' | 'loseLife'; n?: number }
  | { kind: 'discard' | 'trash'; uids: string[] }
  | { kind: 'ko' | 'rest' | 'active' | 'returnToHand'; uid: string }
  | { kind: 'play'; uid: string; to?: Zone }
  | { kind: 'playFromZone'; uid: string; from: ListZone }
  | { kind: 'returnToDeck'; uid: string; bottom?: boolean }
  | { kind: 'attachDon'; uid: string; zone: BattleZone; count?: number }
  | ({ kind: 'detachDon'; uid: string } & dons.DetachOptions)
  | { kind: 'restDon' | 'activeDon'; donId: string }
  | { kind: 'grantKeyword'; uid: string; keyword: KeywordTag }

export type PrerequisiteFailure = { code: 'prereq_failed' | 'invalid_target'; reason: string }

/**
 * A result keeps its action, so results line up one to one with the actions passed in, including
 * the skipped ones.
 */
export type ActionResult = {
  action: EngineAction
  status: 'ok' | 'noop' | PrerequisiteFailure['code']
  reason?: string
  /** The cards that the action drew, moved or looked at. */
  cards?: BoardCard[]
}

export type ResolveContext = {
  /**
   * Used only by addDon, to give new DON!! their ids.
   */
  idFactory?: dons.IdFactory
  /** Names the side in the log. */
  side?: string
  haltOnFailure?: boolean
}

export type ResolveResult = { board: Board; results: ActionResult[]; ok: boolean; log: string[] }

/** Applies the actions in order. An action that fails is reported and changes nothing. */
export function resolveActions(
  start: Board,
  actions: readonly EngineAction[],
  { idFactory = dons.defaultIdFactory(), side, haltOnFailure }: ResolveContext = {},
): ResolveResult {
  let board = start
  const results: ActionResult[] = []
  for (const action of actions) {
    // Skipped actions count as noops, not failures, so the search covers all results rather than
    // just the last one.
    if (haltOnFailure && results.some(hasFailed)) {
      results.push({ action, status: 'noop', reason: 'aborted' })
      continue
    }
    // Checks the current board, not the starting one: a card drawn by one action can be discarded
    // by the next.
    const failure = validatePrerequisite(board, action)
    const step = failure
      ? { board, result: { action, status: failure.code, reason: failure.reason } }
      : applyOne(board, action, { idFactory })
    board = step.board
    results.push(step.result)
  }
  return {
    board,
    results,
    ok: !results.some(hasFailed),
    log: results.map((result) => describe(result, side)),
  }
}

/**
 * A noop is not a failure. It neither halts the list nor makes `ok` false.
 */
export function hasFailed({ status }: ActionResult): boolean {
  return status !== 'ok' && status !== 'noop'
}

/**
 * Builds a line such as "[engine] ko → invalid_target: card h not on field". A successful action
 * shows only its kind, and an empty side falls back to "engine".
 */
export function describe({ action, status, reason }: ActionResult, side?: string): string {
  const line = `[${side || 'engine'}] ${action.kind}`
  return status === 'ok' ? line : `${line} → ${status}${reason ? `: ${reason}` : ''}`
}

const unmet = (reason: string): PrerequisiteFailure => ({ code: 'prereq_failed', reason })
const invalid = (reason: string): PrerequisiteFailure => ({ code: 'invalid_target', reason })

/**
 * Returns the first reason why the action can't run, or undefined if it may. Passing is no
 * guarantee of success: playCard can still reject the play.
 */
export function validatePrerequisite(board: Board, action: EngineAction): PrerequisiteFailure | undefined {
  switch (action.kind) {
    case 'draw':
    case 'addDon':
      return action.n < 0 ? unmet(`${action.kind} N < 0`) : undefined
    case 'discard':
      // One uid outside the hand rejects the whole action, so no discard is half done. An empty
      // list passes.
      return action.uids.map((uid) => requireInHand(board, uid)).find(Boolean)
    case 'play':
      return requireInHand(board, action.uid)
    case 'trash':
      return action.uids.map((uid) => requireOnBoard(board, uid)).find(Boolean)
    case 'returnToHand':
    case 'returnToDeck':
    case 'detachDon':
      return requireOnBoard(board, action.uid)
    case 'ko':
    case 'rest':
    case 'active':
      return requireOnBoard(board, action.uid, ['leader', 'character', 'stage'])
    case 'attachDon':
      // The target is checked first, so a wrong target is reported even when there is no active
      // DON!! either.
      return (
        requireOnBoard(board, action.uid, ['leader', 'character']) ??
        (dons.countActiveDon(board) === 0 ? unmet('no active DON!! available') : undefined)
      )
    case 'restDon':
    case 'activeDon':
      // Looks only for the id. The DON!! may be in any state, even attached.
      return board.dons.some(({ id }) => id === action.donId)
        ? undefined
        : invalid(`don ${action.donId} not in pool`)
    default:
      return undefined
  }
}

function requireInHand(board: Board, uid: string): PrerequisiteFailure | undefined {
  return board.hand.some((card) => card.uid === uid) ? undefined : invalid(`card ${uid} not in hand`)
}

/**
 * Without `fieldZones`, any zone where `locate` finds the card will do. With them, a card found
 * elsewhere gets "not on field" instead of "not on board".
 */
function requireOnBoard(board: Board, uid: string, fieldZones?: Zone[]): PrerequisiteFailure | undefined {
  const found = locate(board, uid)
  if (!found) return invalid(`card ${uid} not on board`)
  return fieldZones && !fieldZones.includes(found.from) ? invalid(`card ${uid} not on field`) : undefined
}

type Step = { board: Board; result: ActionResult }

/** Applies one action whose prerequisites are met. */
export function applyOne(
  board: Board,
  action: EngineAction,
  { idFactory }: { idFactory: dons.IdFactory },
): Step {
  // Reports "ok" without comparing boards, so resting a card that is already rested still counts
  // as done.
  const done = (next: Board): Step => ({ board: next, result: { action, status: 'ok' } })
  // Compares boards by reference. An operation used here must return its input board when it does
  // nothing, because an equal copy would be reported as "ok". An empty `moved` list is still added
  // to the result.
  const tried = (next: { board: Board }, moved?: BoardCard[]): Step => ({
    board: next.board,
    result: { action, status: next.board === board ? 'noop' : 'ok', ...(moved && { cards: moved }) },
  })

  switch (action.kind) {
    case 'draw': {
      const next = cards.drawCards(board, action.n)
      return tried(next, next.drawn)
    }
    case 'mill': {
      const next = cards.mill(board, action.n)
      return tried(next, next.milled)
    }
    case 'gainLife':
    case 'loseLife': {
      const next = (action.kind === 'gainLife' ? cards.gainLife : cards.loseLife)(board, action.n)
      return tried(next, next.moved)
    }
    case 'search':
      // Only looks at the top of the deck, so the board stays the same. It is still "ok", since
      // the cards found are the outcome.
      return { board, result: { action, status: 'ok', cards: cards.topCards(board.deck, action.n) } }
    case 'play': {
      const { board: next, rejected } = cards.playCard(board, action.uid, action.to)
      // A rejection such as "leader_occupied" becomes an ordinary failure, with the board from
      // before the play.
      return rejected ? { board, result: { action, status: 'prereq_failed', reason: rejected } } : done(next)
    }
    case 'playFromZone':
      return tried(cards.playFromZone(board, action.uid, action.from))
    case 'discard':
      return done(cards.discardCards(board, action.uids))
    case 'trash':
      return done(cards.trashCards(board, action.uids))
    case 'ko':
      return done(cards.KOCharacter(board, action.uid))
    case 'rest':
      return done(cards.restCharacter(board, action.uid))
    case 'active':
      return done(cards.activeCharacter(board, action.uid))
    case 'returnToHand':
      return done(cards.returnToHand(board, action.uid))
    case 'returnToDeck':
      // Without `bottom`, the card goes on top of the deck.
      return done((action.bottom ? cards.returnToDeckBottom : cards.returnToDeckTop)(board, action.uid))
    case 'grantKeyword':
      return tried(cards.grantKeyword(board, action.uid, action.keyword))
    case 'addDon':
      return tried(dons.addDonToPool(board, action.n, idFactory))
    case 'attachDon':
      // The action itself serves as the options object, which is how its `count` gets through.
      return tried(dons.attachDon(board, action.uid, action.zone, action))
    case 'detachDon':
      return tried(dons.detachDon(board, action.uid, action))
    case 'restDon':
      return done(dons.restDon(board, action.donId))
    case 'activeDon':
      return done(dons.activeDon(board, action.donId))
  }
}
