import { MAX_CHARACTERS } from '@/data/starter-decks'
import type { BoardSide } from '@/lib/dozad-rules'
import { type BoardCard, cardsIn, type Zone } from '@/lib/simulator/engine/board'
import { usePlaytest } from '../playtest-context'

export function useZone(zone: Zone, side: BoardSide = 'player'): readonly BoardCard[] {
  return usePlaytest(({ boards }) => cardsIn(boards[side], zone))
}

/** Returns the side's Character slots, always five. A card keeps its key when it moves to another slot. */
export function useCharacterSlots(side: BoardSide): { key: string; card: BoardCard | undefined }[] {
  const cards = useZone('character', side)
  return Array.from({ length: MAX_CHARACTERS }, (_, slot) => ({
    key: cards[slot]?.uid ?? `slot-${slot}`,
    card: cards[slot],
  }))
}
