// A card on a board is only a name; these read what the lookups know of it.
import { ownValue } from '@/lib/base/own-keys'
import type { NormalizedCard } from '@/lib/dozad-cards'
import { calculateEffectivePower, type GetMeta, type PowerBreakdown } from '@/lib/dozad-keywords'
import type { CardLookups } from '@/lib/one-piece-cards'
import type { BattleZone, Board, BoardCard } from '@/lib/simulator/engine/board'

/** The page's state is one. */
type Known = { lookups: CardLookups }
type Named = Pick<BoardCard, 'name'>

export function dataOf({ lookups }: Known, card: Named): NormalizedCard | undefined {
  return ownValue(lookups, card.name)?.card
}

export function metaReader(known: Known): GetMeta {
  return (name) => dataOf(known, { name })
}

export function nameOf(known: Known, card: Named): string {
  const data = dataOf(known, card)
  return data?.name || data?.cardCode || card.name
}

/** For chips and buttons with little room. */
export function codeOf(known: Known, card: Named): string {
  return dataOf(known, card)?.cardCode || card.name
}

export function costOf(known: Known, card: Named): number | null {
  const cost = dataOf(known, card)?.cost
  return typeof cost === 'number' ? cost : null
}

/** In lower case; empty for a card without data. */
export function typeOf(known: Known, card: Named): string {
  return dataOf(known, card)?.type?.toLowerCase() ?? ''
}

export function isOfType(
  known: Known,
  card: Named,
  type: 'leader' | 'character' | 'event' | 'stage',
): boolean {
  return typeOf(known, card).includes(type)
}

/** A card where it can fight and take DON!!. */
export type Fighter = { card: BoardCard; zone: BattleZone }

/** The Leader first. */
export function fightersOn({ leader, character }: Board): Fighter[] {
  const characters = character.map((card): Fighter => ({ card, zone: 'character' }))
  return leader ? [{ card: leader, zone: 'leader' }, ...characters] : characters
}

export function findFighter(board: Board, uid: string | undefined): Fighter | undefined {
  return fightersOn(board).find(({ card }) => card.uid === uid)
}

/** The Leader, the Characters, the Stage. */
export function fieldOf(board: Board): BoardCard[] {
  return [...fightersOn(board).map(({ card }) => card), ...board.stage]
}

/** What an attack may aim at: the Leader and the rested Characters. */
export function targetsOn(board: Board): Fighter[] {
  return fightersOn(board).filter(({ card, zone }) => zone === 'leader' || card.rested)
}

export function getEffectivePower(known: Known, { card, zone }: Fighter, board: Board): PowerBreakdown {
  return calculateEffectivePower(card, board.dons, metaReader(known), { leaderFallback: zone === 'leader' })
}
