import type { ComponentProps } from 'react'
import { countAttachedDon } from '@/lib/dozad-keywords'
import type { BoardSide } from '@/lib/dozad-rules'
import { useLookup, usePlaytest } from '../playtest-context'
import { MiniCard } from './MiniCard'

export function useAttachedDon(side: BoardSide, uid: string): number {
  return usePlaytest(({ boards }) => countAttachedDon(boards[side].dons, uid))
}

type TableCardProps = Pick<ComponentProps<typeof MiniCard>, 'card' | 'size' | 'mark'> & { side?: BoardSide }

/** A `MiniCard` that reads its own data and DON!!, so that a change to them rerenders no other card. */
export function TableCard({ card, side = 'player', ...look }: TableCardProps) {
  const lookup = useLookup(card.name)
  return <MiniCard card={card} lookup={lookup} attachedCount={useAttachedDon(side, card.uid)} {...look} />
}
