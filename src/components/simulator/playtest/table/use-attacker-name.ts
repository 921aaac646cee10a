import { findFighter, nameOf } from '@/lib/simulator/playtest/card-data'
import { usePlaytest } from '../playtest-context'

/** Returns the attacker's name while the player's attack waits for its target. */
export function useAttackerName(): string | undefined {
  return usePlaytest((state) => {
    if (!state.attackerSel) return undefined
    const attacker = findFighter(state.boards.player, state.attackerSel.uid)
    return attacker ? nameOf(state, attacker.card) : 'Your card'
  })
}
