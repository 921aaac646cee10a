import { inChunks } from '@/lib/base/in-chunks'
import { type DeckListEntry, extractCode } from '@/lib/deck-parser'
import { lookUpByCode, type NormalizedCard, normalizeCardCode } from '@/lib/dozad-cards'

/** The cards of a pasted list, each array in the list's order. */
export type ImportPreview = {
  matched: { card: NormalizedCard; qty: number }[]
  /** `hasFailed`: the lookup failed, so the card may exist. */
  unknown: { code: string; qty: number; hasFailed?: boolean }[]
}

const LOOKUPS_AT_ONCE = 5

/** Finds the cards of a pasted list. Those in the library need no lookup. */
export async function resolveImport(
  entries: DeckListEntry[],
  library: NormalizedCard[],
): Promise<ImportPreview> {
  const known = new Map(library.map((card) => [card.cardCode, card]))
  async function findCard(code: string) {
    const card = known.get(code)
    return card ? { card, hasFailed: false } : lookUpByCode(code)
  }
  const lines = entries
    .map(({ name, qty }) => ({ code: normalizeCardCode(extractCode(name) ?? name), qty }))
    .filter(({ code }) => code)

  const preview: ImportPreview = { matched: [], unknown: [] }
  for (const chunk of inChunks(lines, LOOKUPS_AT_ONCE)) {
    const answers = await Promise.all(
      chunk.map(async (line) => ({ ...line, ...(await findCard(line.code)) })),
    )
    for (const { card, code, qty, hasFailed } of answers) {
      if (card) preview.matched.push({ card, qty })
      else preview.unknown.push({ code, qty, hasFailed })
    }
  }
  return preview
}
