// The two boards as an effect sees them. The changes that it can make are in `host-operations.ts`.
import { MAX_CHARACTERS } from '@/data/starter-decks'
import { type BoardSide, otherSide } from '@/lib/dozad-rules'
import type { ConditionContext } from '@/lib/simulator/effect-text/conditions'
import { type BoardCard, cardsIn, isFieldZone, locate } from '@/lib/simulator/engine/board'
import { topCards } from '@/lib/simulator/engine/card-operations'
import { costOf, dataOf, nameOf } from '../card-data'
import { countDons } from '../selectors'
import type { PlaytestState } from '../state'

export type EffectTargetView = {
  uid: string
  name: string
  cost: number | null
  type?: string | null
  family?: string | null
  effect?: string | null
}

export type EffectHost = ReturnType<typeof effectHost>

/** "Your" is the side whose effect is being resolved. */
export function effectHost(state: Pick<PlaytestState, 'boards' | 'lookups' | 'resolution'>, side: BoardSide) {
  const own = state.boards[side]
  const thisCard = locate(own, state.resolution?.request.cardUid ?? '')
  const opponent = state.boards[otherSide(side)]
  const dons = countDons(own.dons)
  const view = (card: BoardCard): EffectTargetView => {
    const { type, family, effect } = dataOf(state, card) ?? {}
    return { uid: card.uid, name: nameOf(state, card), cost: costOf(state, card), type, family, effect }
  }
  const leader = own.leader && view(own.leader)

  return {
    /** The Leader comes first. */
    yourCharacters: [...cardsIn(own, 'leader'), ...own.character].map(view),
    /** Excludes the Leader. */
    opponentCharacters: opponent.character.map(view),
    yourLeader: leader,
    opponentLeader: opponent.leader && view(opponent.leader),
    yourTrash: own.trash.map(view),
    /** Excludes the card whose effect is being resolved, since it can't pay for itself. */
    yourHand: own.hand.filter((card) => card !== thisCard?.card).map(view),
    /** The card whose effect is being resolved, unless it is in play. */
    thisCard: thisCard && !isFieldZone(thisCard.from) ? view(thisCard.card) : undefined,
    peekDeckTop: (n: number) => topCards(own.deck, n).map(view),
    opponentHandCount: opponent.hand.length,
    yourLifeCount: own.life.length,
    opponentLifeCount: opponent.life.length,
    yourDeckCount: own.deck.length,
    characterAreaCount: own.character.length,
    maxCharacterArea: MAX_CHARACTERS,
    opponentCharactersCount: opponent.character.length,
    totalDonCount: dons.total,
    activeDonAvailable: dons.active,
    leaderName: leader?.name ?? '',
    leaderFamilies: splitFamilies(leader?.family ?? ''),
  }
}

function splitFamilies(family: string): string[] {
  const parts = family.split(/[/,]/)
  return parts.map((part) => part.trim().toLowerCase()).filter(Boolean)
}

/**
 * Returns the context for evaluating conditions. A condition that needs anything else is left to the player.
 */
export function conditionFacts(host: EffectHost): ConditionContext {
  const { yourLifeCount, leaderFamilies, leaderName, opponentCharactersCount } = host
  const yourCharactersCount = host.characterAreaCount
  return { yourLifeCount, leaderFamilies, leaderName, opponentCharactersCount, yourCharactersCount }
}
