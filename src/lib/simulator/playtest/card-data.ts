// Cards on a board don't contain their card data. These functions look it up by the card's name.
import { ownValue } from '@/lib/base/own-keys'
import type { NormalizedCard } from '@/lib/dozad-cards'
import { calculateEffectivePower, type GetMeta, type PowerBreakdown } from '@/lib/dozad-keywords'
import type { CardLookups } from '@/lib/one-piece-cards'
import type { BattleZone, Board, BoardCard } from '@/lib/simulator/engine/board'

/** Any object with lookups, such as the page's state. */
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

/** Returns a short label, for chips and buttons with little room. */
export function codeOf(known: Known, card: Named): string {
  return dataOf(known, card)?.cardCode || card.name
}

export function costOf(known: Known, card: Named): number | null {
  const cost = dataOf(known, card)?.cost
  return typeof cost === 'number' ? cost : null
}

/** Returns the type in lower case, or an empty string for a card without data. */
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

/** A card in a zone where it can fight and have DON!! attached. */
export type Fighter = { card: BoardCard; zone: BattleZone }

/** Returns the Leader, if there is one, followed by the Characters. */
export function fightersOn({ leader, character }: Board): Fighter[] {
  const characters = character.map((card): Fighter => ({ card, zone: 'character' }))
  return leader ? [{ card: leader, zone: 'leader' }, ...characters] : characters
}

export function findFighter(board: Board, uid: string | undefined): Fighter | undefined {
  return fightersOn(board).find(({ card }) => card.uid === uid)
}

/** Returns the Leader, the Characters and the Stage, in this order. */
export function fieldOf(board: Board): BoardCard[] {
  return [...fightersOn(board).map(({ card }) => card), ...board.stage]
}

/** Returns the legal targets of an attack: the Leader and the rested Characters. */
export function targetsOn(board: Board): Fighter[] {
  return fightersOn(board).filter(({ card, zone }) => zone === 'leader' || card.rested)
}

export function getEffectivePower(known: Known, { card, zone }: Fighter, board: Board): PowerBreakdown {
  return calculateEffectivePower(card, board.dons, metaReader(known), { leaderFallback: zone === 'leader' })
}
