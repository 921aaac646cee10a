// Makes the choices that an effect leaves to its player.
import { highest } from '@/lib/dozad-ai/score-sheet'
import type { SimCard, SimSide } from '@/lib/dozad-ai/sim-side'
import type { ParsedAction, TargetSpec } from '@/lib/simulator/engine/action-phrases'
import type { EngineAction } from '@/lib/simulator/engine/executor'

export type ActionHints = { targetUid?: string; discardUids?: string[] }

/** Target id that stands for the card whose effect is running. */
export const SELF_UID = '__self__'

/**
 * Passes a missing card on as `undefined`, so a search without a result makes the action
 * impossible instead of aiming it at nothing.
 */
const aimAt = (card: SimCard | undefined): ActionHints | undefined => card && { targetUid: card.uid }
/**
 * Takes the highest power: of a 3000 and a 7000 Character, the second is chosen. This also holds
 * when the effect hits the player's own Characters.
 */
const aimAtStrongest = (cards: SimCard[]) => aimAt(highest(cards, (card) => card.power))

/** Returns the choices for an action: `{}` if it needs none, `undefined` if it can't be carried out. */
export function inferHints(action: ParsedAction, me: SimSide, op?: SimSide): ActionHints | undefined {
  switch (action.kind) {
    case 'trashFromHand': {
      // A discard is all or nothing: with one card in hand and `n` 2, no card is chosen.
      if (me.hand.length < action.n) return undefined
      // Sorts a copy, so the hand keeps its order. With costs 5, 1, 3 and `n` 2, the cards costing
      // 1 and 3 go.
      const cheapest = me.hand.toSorted((a, b) => a.cost - b.cost).slice(0, action.n)
      return { discardUids: cheapest.map(({ uid }) => uid) }
    }
    case 'ko':
      return op && aimAtStrongest(withinLimits(charactersOf(action.target, me, op), action.target))
    case 'returnToHand':
      return aimAtStrongest(withinLimits(charactersOf(action.target, me, op), action.target))
    case 'rest':
      return aimAtStrongest(charactersOf(action.target, me, op))
    case 'setActive':
      // Active cards are left out, as setting them active would change nothing.
      return aimAtStrongest(cardsToSetActive(action.target, me, op).filter((card) => card.rested))
    case 'playFromDeck':
      // Takes the first match in deck order, not the strongest one.
      return aimAt(me.deck.find((card) => /character/i.test(card.type) && card.cost <= action.filter.costLte))
    case 'grantKeyword':
      return keywordReceiver(action.target, me)
    // A side has no trash, and only the main phase plays cards from the hand
    case 'playFromTrash':
    case 'playFromHand':
      return undefined
    default:
      // Kinds that need a target but aren't handled above also get here. They are turned down
      // later, when `adaptParsedAction` finds no target uid.
      return {}
  }
}

function charactersOf({ kind }: TargetSpec, me: SimSide, op: SimSide | undefined): SimCard[] {
  if (kind === 'yourCharacters') return me.characters
  return kind === 'opponentCharacters' && op ? op.characters : []
}

/**
 * A missing limit is replaced by the card's own power, which makes that comparison true. With only
 * `powerLte` 5000, a 3000 card passes (3000 <= 5000, 3000 >= 3000) and a 7000 card doesn't.
 */
function withinLimits(cards: SimCard[], { filter }: TargetSpec): SimCard[] {
  return cards.filter(
    ({ power }) => power <= (filter?.powerLte ?? power) && power >= (filter?.powerGte ?? power),
  )
}

function cardsToSetActive(target: TargetSpec, me: SimSide, op: SimSide | undefined): SimCard[] {
  if (target.kind === 'yourLeader') return me.leader ? [me.leader] : []
  return target.kind === 'self' ? me.characters : charactersOf(target, me, op)
}

/**
 * Falls back to the card whose effect is running if the side has no Character or Leader to receive
 * the keyword. `planActions` replaces `SELF_UID` with the real uid before the engine sees it.
 */
function keywordReceiver({ kind }: TargetSpec, me: SimSide): ActionHints | undefined {
  if (kind === 'self') return { targetUid: SELF_UID }
  if (kind === 'yourCharacters') return { targetUid: me.characters[0]?.uid ?? SELF_UID }
  return kind === 'yourLeader' ? { targetUid: me.leader?.uid ?? SELF_UID } : undefined
}

/**
 * Expects the hints that `inferHints` returned for the same action. `undefined` means that the
 * engine gets no action, and the caller counts it as unmappable.
 */
export function adaptParsedAction(action: ParsedAction, hints: ActionHints): EngineAction | undefined {
  switch (action.kind) {
    case 'drawCards':
      return { kind: 'draw', n: action.n }
    case 'addDonActive':
      return { kind: 'addDon', n: action.n }
    case 'trashFromHand':
      return hints.discardUids && { kind: 'discard', uids: hints.discardUids }
    case 'revealLife':
      return { kind: 'loseLife', n: action.n }
    case 'search':
    case 'revealAndAddToHand':
      return { kind: 'search', n: action.n }
    case 'scry':
      // Looks at one card at least, so an `n` of 0 becomes 1.
      return { kind: 'search', n: Math.max(1, action.n) }
    case 'mill':
      // The temporary board holds only the deck of the effect's owner, so nobody else's deck can
      // be milled.
      return action.actor === 'self' ? { kind: 'mill', n: action.n } : undefined
    default:
      return hints.targetUid ? adaptAimedAction(action, hints.targetUid) : undefined
  }
}

function adaptAimedAction(action: ParsedAction, uid: string): EngineAction | undefined {
  switch (action.kind) {
    case 'ko':
    case 'rest':
    case 'returnToHand':
      return { kind: action.kind, uid }
    case 'setActive':
      return { kind: 'active', uid }
    case 'playFromDeck':
      return { kind: 'playFromZone', uid, from: 'deck' }
    case 'playFromTrash':
      return { kind: 'playFromZone', uid, from: 'trash' }
    case 'playFromHand':
      return { kind: 'play', uid }
    case 'grantKeyword':
      return { kind: 'grantKeyword', uid, keyword: action.keyword }
    default:
      return undefined
  }
}
