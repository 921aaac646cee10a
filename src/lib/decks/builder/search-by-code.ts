/*
 * Turns search text into cards, or into a message that explains why there are none. A code
 * extracted from the text is fetched first. If that yields no row, text without a regular code
 * ends with a hint about filtering, and other text goes on to the second search, whose status
 * selects the message.
 */
import { extractCode } from '@/lib/deck-parser'
import { dozadCardToNormalized, fetchCard, type NormalizedCard } from '@/lib/dozad-cards'
import { searchOnePieceCards } from '@/lib/one-piece-cards.functions'
import { findRegularCode } from '../lookup/lookup-result'

export type CodeSearch = { cards: NormalizedCard[]; info: string }

export const NOTHING_FOUND: CodeSearch = { cards: [], info: '' }

const explain = (info: string): CodeSearch => ({ cards: [], info })

/** Searches our catalogue first, then the public card API. Never throws: `info` describes what went wrong. */
export async function searchByCode(text: string): Promise<CodeSearch> {
  if (!text) return NOTHING_FOUND
  const code = extractCode(text)
  // Without a code, `row` is falsy and nothing is fetched.
  const row = code && (await fetchCard(code))
  if (row) return { cards: [dozadCardToNormalized(row)], info: '' }
  if (!findRegularCode(text)) {
    return explain('Filtering local library. Enter a card code (e.g. OP05-117) to fetch new cards.')
  }

  try {
    const { status, matches, message } = await searchOnePieceCards({ data: { query: text } })
    if (status === 'active') return { cards: matches, info: '' }
    if (status === 'no_matches') return explain('No match for that card code.')
    if (status === 'name_search_unsupported')
      return explain('Card-code lookup only. Use filters below to browse your library.')
    return explain(message || 'Lookup unavailable.')
  } catch (error) {
    // The details go to the console, since the user sees just a general message.
    console.error('[deck-builder] card search failed', error)
    return explain('Lookup failed. Check connection and try again.')
  }
}
