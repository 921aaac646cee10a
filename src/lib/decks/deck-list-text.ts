import type { NormalizedCard } from '@/lib/dozad-cards'
import type { DeckCards } from './deck'

const line = ({ card, qty }: { card: NormalizedCard; qty: number }) => `${qty} ${card.cardCode} ${card.name}`

/** The text in which a deck is stored, handed from tool to tool and published: the Leader first. */
export function buildSharedList({ leader, entries }: Partial<DeckCards>): string {
  return [...(leader ? [{ card: leader, qty: 1 }] : []), ...(entries ?? [])].map(line).join('\n')
}

/** The same with headings, for people. */
export function buildExportList({ leader, entries }: DeckCards): string {
  const leaderLines = leader ? ['Leader:', line({ card: leader, qty: 1 }), ''] : []
  const deckLines = entries.length > 0 ? ['Deck:', ...entries.map(line)] : []
  return [...leaderLines, ...deckLines].join('\n').trim()
}
