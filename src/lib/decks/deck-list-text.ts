import type { NormalizedCard } from '@/lib/dozad-cards'
import type { DeckCards } from './deck'

const line = ({ card, qty }: { card: NormalizedCard; qty: number }) => `${qty} ${card.cardCode} ${card.name}`

/**
 * Returns a deck as text, with the Leader first. Decks are saved, published and passed between tools in this
 * format.
 */
export function buildSharedList({ leader, entries }: Partial<DeckCards>): string {
  return [...(leader ? [{ card: leader, qty: 1 }] : []), ...(entries ?? [])].map(line).join('\n')
}

/**
 * Returns a deck as text with headings, for people to read. Includes the lines that haven't been matched to
 * cards.
 */
export function buildExportList({
  leader,
  entries,
  unreadList,
}: DeckCards & { unreadList?: string | null }): string {
  const leaderLines = leader ? ['Leader:', line({ card: leader, qty: 1 }), ''] : []
  const cards = [...entries.map(line), ...(unreadList ? [unreadList] : [])]
  const deckLines = cards.length > 0 ? ['Deck:', ...cards] : []
  return [...leaderLines, ...deckLines].join('\n').trim()
}
