import type { NormalizedCard } from '@/lib/dozad-cards'
import { type DeckEntry, makeUnknownCard } from '../deck'

/** Returns a card, by default a red Character. */
export function card(code: string, fields: Partial<NormalizedCard> = {}): NormalizedCard {
  return { ...makeUnknownCard(code), name: 'Nami', type: 'CHARACTER', color: 'Red', cost: 2, ...fields }
}

export const ZORO = card('OP01-001', { name: 'Roronoa Zoro', type: 'LEADER', color: 'Red-Green' })

/** Returns `total` cards in playsets of 4, starting with OP02-001. */
export function playsets(total: number): DeckEntry[] {
  return Array.from({ length: Math.ceil(total / 4) }, (_, index) => ({
    card: card(`OP02-${String(index + 1).padStart(3, '0')}`),
    qty: Math.min(4, total - index * 4),
  }))
}

export const placeholder = (code: string, qty: number): DeckEntry => ({
  card: makeUnknownCard(code),
  qty,
  unknown: true,
})
