import { STARTER_DECKS } from '@/data/starter-decks'
import { type DozadCardRow, normalizeCardCode } from '@/lib/dozad-cards'
import { getCardsByCodes } from '@/lib/dozad-cards.functions'

/** A card of the built-in decks, with the first deck that lists it. */
export type StarterCard = { code: string; name: string; deck: string }

export type WithRow<Card> = Card & { row: DozadCardRow | undefined }

export function collectStarterCards(): StarterCard[] {
  const cards = new Map<string, StarterCard>()
  for (const { list, deck_name } of STARTER_DECKS) {
    for (const line of list.split('\n')) {
      const [, typedCode, name] = /^\d+\s+([A-Za-z0-9-]+)\s+(.+)$/.exec(line.trim()) ?? []
      const code = normalizeCardCode(typedCode)
      if (name && !cards.has(code)) cards.set(code, { code, name, deck: deck_name })
    }
  }
  return [...cards.values()].sort((a, b) => a.code.localeCompare(b.code))
}

/** Adds each card's row in the catalogue, using a single query. */
export async function withRows<Card extends { code: string }>(cards: Card[]): Promise<WithRow<Card>[]> {
  const rows = await getCardsByCodes({ data: { codes: cards.map(({ code }) => code) } })
  const byCode = new Map(rows.map((row) => [row.code, row]))
  return cards.map((card) => ({ ...card, row: byCode.get(card.code) }))
}
