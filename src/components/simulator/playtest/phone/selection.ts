import { createContext, useContext } from 'react'
import type { BoardSide } from '@/lib/dozad-rules'
import { isLegalTarget } from '@/lib/simulator/playtest/selectors'
import { useDispatch, usePlaytest } from '../playtest-context'

/** The tapped card, for which the action sheet is open. */
export type Selection = { uid: string; side: BoardSide; source: 'leader' | 'character' | 'hand' }

export const SelectContext = createContext<(selection: Selection) => void>(() => {})

export const SELECTED_RING = 'ring-2 ring-info'

export const SIDE_EDGES: Record<BoardSide, string> = { player: 'border-gold/70', enemy: 'border-bad/70' }

/**
 * Returns a tile's state and click handler. A click selects the card. While an attacker is chosen, it attacks
 * the enemy's card instead, or does nothing if that can't be attacked.
 */
export function useTile(selection: Selection) {
  const { uid, side } = selection
  const dispatch = useDispatch()
  const select = useContext(SelectContext)
  const { isTarget, isSpared, isAttacker } = usePlaytest((state) => ({
    isTarget: isLegalTarget(state, uid),
    isSpared: side === 'enemy' && state.attackerSel !== null && !isLegalTarget(state, uid),
    isAttacker: state.attackerSel?.uid === uid,
  }))

  function onClick() {
    if (isTarget) dispatch({ type: 'engageTarget', uid })
    else if (!isSpared) select(selection)
  }

  return { isTarget, isSpared, isAttacker, onClick }
}
