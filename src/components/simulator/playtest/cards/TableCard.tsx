import { countAttachedDon } from '@/lib/dozad-keywords'
import type { BoardSide } from '@/lib/dozad-rules'
import type { BoardCard } from '@/lib/simulator/engine/board'
import { useLookup, usePlaytest } from '../playtest-context'
import { type CARD_SIZES, MiniCard } from './MiniCard'

export function useAttachedDon(side: BoardSide, uid: string): number {
  return usePlaytest(({ boards }) => countAttachedDon(boards[side].dons, uid))
}

type TableCardProps = { card: BoardCard; side?: BoardSide; size?: keyof typeof CARD_SIZES }

/** A `MiniCard` that finds its own data and DON!!, so that a change to them redraws no other card. */
export function TableCard({ card, side = 'player', size }: TableCardProps) {
  const lookup = useLookup(card.name)
  return <MiniCard card={card} lookup={lookup} size={size} attachedCount={useAttachedDon(side, card.uid)} />
}
