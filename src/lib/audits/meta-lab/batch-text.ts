export type BatchDeck = {
  name: string
  /** One entry for each copy. */
  cardCodes: string[]
}

export const MAX_DECKS = 20

export const SAMPLE_TEXT = `# OP16 Purple Luffy
OP16-001
OP16-002
OP16-002

# OP16 Blackbeard
OP16-040
OP16-041
OP16-041`

/**
 * Reads decks under "#" headers. Unlike in a deck list, every line is one copy: leading numbers are ignored.
 */
export function parseBatchText(text: string): BatchDeck[] {
  const decks: BatchDeck[] = []
  let unnamed = 0
  function openDeck(name = '') {
    const deck: BatchDeck = { name: name || `Deck ${++unnamed}`, cardCodes: [] }
    decks.push(deck)
    return deck
  }

  const lines = text.split(/\r?\n/).map((line) => line.trim())
  for (const line of lines.filter(Boolean)) {
    if (line.startsWith('#')) {
      openDeck(line.replace(/^#+/, '').trim())
      continue
    }
    const [code = ''] = line.replace(/^\d+(?:\s*x)?\s+/i, '').split(/\s/)
    const deck = decks.at(-1) ?? openDeck()
    deck.cardCodes.push(code.toUpperCase())
  }
  return decks
}
