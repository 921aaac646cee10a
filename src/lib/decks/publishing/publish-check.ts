import { MAX_COPIES, MAX_MAIN_DECK } from '../deck'
import { listOf } from './saved-deck'

// A code is letters and digits with at most one hyphen before a digit; a variant (OP01-001_P1) is a code of its own.
// No two repeats in it can take the same characters: the list comes from outside, and a miss must stay cheap.
const CODE = String.raw`[A-Z\d]+-\d\w*|[A-Z\d][A-Z]*\d\w*`
const QUANTITY_FIRST = new RegExp(String.raw`^(?<qty>\d+)\s+(?<code>${CODE})`, 'i')
const CODE_FIRST = new RegExp(String.raw`^(?<code>${CODE})\s*x\s*(?<qty>\d+)`, 'i')

type Verdict = { ok: true } | { ok: false; reason: string }

/** What the server asks of every published list. It knows no cards, so it counts and leaves colours to the builder. */
export function validatePublishablePayload(payload: {
  leader_code?: string | null
  deck_json: unknown
}): Verdict {
  const leader = payload.leader_code?.trim().toUpperCase()
  if (!leader) return refuse('Leader is required.')
  const list = listOf(payload)
  if (!list.trim()) return refuse('Deck list is empty.')

  const copies = countCopies(list)
  copies.delete(leader)
  const total = [...copies.values()].reduce((sum, count) => sum + count, 0)
  if (total !== MAX_MAIN_DECK)
    return refuse(`Main deck must have exactly ${MAX_MAIN_DECK} cards (found ${total}).`)
  for (const [code, count] of copies) {
    if (count > MAX_COPIES) return refuse(`${code} has ${count} copies (max ${MAX_COPIES}).`)
  }
  return { ok: true }
}

const refuse = (reason: string): Verdict => ({ ok: false, reason })

function countCopies(list: string): Map<string, number> {
  const copies = new Map<string, number>()
  for (const line of list.split('\n').map((text) => text.trim())) {
    const found = (QUANTITY_FIRST.exec(line) ?? CODE_FIRST.exec(line))?.groups
    if (!found) continue
    const code = found.code!.toUpperCase()
    copies.set(code, (copies.get(code) ?? 0) + Number(found.qty))
  }
  return copies
}
