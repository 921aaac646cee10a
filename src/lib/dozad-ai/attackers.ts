/*
 * Lists who can attack and who can be attacked, as simulated cards that the scoring code can use.
 * Attackers must pass the rules here and, if the input carries `legalAttackers`, be named there
 * too.
 */
import type { BattleZone } from '@/lib/simulator/engine/board'
import { isRush } from './card-readers'
import type { SimCard, SimSide } from './sim-side'
import { type AiCardView, type AiDecisionInput, viewToSim } from './views'

export type Attacker = { zone: BattleZone; view: AiCardView; card: SimCard }

/** Returns the cards that may attack: the Leader first, then the Characters in board order. */
export function listAttackers({ self, legalAttackers }: AiDecisionInput): Attacker[] {
  // A missing `legalAttackers` filters nothing out, while an empty array rules out every card.
  const inZone = (zone: BattleZone, views: AiCardView[]): Attacker[] =>
    views
      .filter((view) => !view.rested)
      .filter(
        (view) => legalAttackers?.some((legal) => legal.zone === zone && legal.uid === view.uid) ?? true,
      )
      .map((view) => ({ zone, view, card: viewToSim(view, zone === 'leader') }))
  // The Leader joins in from turn 2; a Character played this turn needs Rush.
  return [
    ...inZone('leader', self.leader && self.turn >= 2 ? [self.leader] : []),
    ...inZone(
      'character',
      self.characters.filter((view) => !view.playedThisTurn || isRush(view.meta)),
    ),
  ]
}

export type Target = { kind: BattleZone; name: string; card: SimCard }

/** Returns the possible targets: the Leader first, then the rested Characters. */
export function listTargets({ leader, characters }: SimSide): Target[] {
  const targets = characters
    .filter((card) => card.rested)
    .map((card): Target => ({ kind: 'character', name: card.name || 'Character', card }))
  return leader ? [{ kind: 'leader', name: 'Leader', card: leader }, ...targets] : targets
}
