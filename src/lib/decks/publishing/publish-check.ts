import { extractCode, parseDeckList } from '@/lib/deck-parser'
import { MAX_COPIES, MAX_MAIN_DECK } from '../deck'
import { listOf } from './saved-deck'

type Verdict = { ok: true } | { ok: false; reason: string }

/**
 * Checks a list before it is published. The server doesn't look up cards, so it only counts copies and leaves
 * colours to the builder.
 */
export function validatePublishablePayload(payload: {
  leader_code?: string | null
  deck_json: unknown
}): Verdict {
  if (!payload.leader_code?.trim()) return refuse('Leader is required.')
  const list = listOf(payload)
  if (!list.trim()) return refuse('Deck list is empty.')

  const copies = countCopies(list)
  const [leader] = countCopies(payload.leader_code).keys()
  const mainDeck = [...copies].filter(([code]) => code !== leader)
  const total = mainDeck.reduce((sum, [, count]) => sum + count, 0)
  if (total !== MAX_MAIN_DECK)
    return refuse(`Main deck must have exactly ${MAX_MAIN_DECK} cards (found ${total}).`)
  for (const [code, count] of copies) {
    // A list may name the Leader more than once, but not thousands of times.
    const most = code === leader ? MAX_MAIN_DECK : MAX_COPIES
    if (count > most) return refuse(`${code} has ${count} copies (max ${most}).`)
  }
  return { ok: true }
}

const refuse = (reason: string): Verdict => ({ ok: false, reason })

/**
 * Counts copies with the same parser as the pages. Otherwise, a deck could pass this check and still show
 * thousands of cards.
 */
function countCopies(list: string): Map<string, number> {
  const copies = new Map<string, number>()
  for (const { name, qty } of parseDeckList(list).entries) {
    const code = extractCode(name) ?? name.toUpperCase()
    copies.set(code, (copies.get(code) ?? 0) + qty)
  }
  return copies
}
