import type { NormalizedCard } from '@/lib/dozad-cards'
import type { DeckCards } from './deck'

const line = ({ card, qty }: { card: NormalizedCard; qty: number }) => `${qty} ${card.cardCode} ${card.name}`

/**
 * Returns a deck as text, the Leader first: the format for saving, publishing and passing it between tools.
 */
export function buildSharedList({ leader, entries }: Partial<DeckCards>): string {
  return [...(leader ? [{ card: leader, qty: 1 }] : []), ...(entries ?? [])].map(line).join('\n')
}

/** Returns the same list with headings, for people to read. */
export function buildExportList({ leader, entries }: DeckCards): string {
  const leaderLines = leader ? ['Leader:', line({ card: leader, qty: 1 }), ''] : []
  const deckLines = entries.length > 0 ? ['Deck:', ...entries.map(line)] : []
  return [...leaderLines, ...deckLines].join('\n').trim()
}
