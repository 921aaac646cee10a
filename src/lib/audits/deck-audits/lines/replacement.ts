/*
 * Searches the card database by a deck label and suggests one card with a confidence level.
 */
import { searchCardDb } from '@/lib/dozad-cards'
import { normalizeName, upperTrimmed } from '../card-names'

export type ReplacementSuggestion = Record<'code' | 'name' | 'type' | 'color', string | null> & {
  confidence: 'high' | 'medium' | 'low' | 'none'
}

export const NO_SUGGESTION: ReplacementSuggestion = {
  code: null,
  name: null,
  type: null,
  color: null,
  confidence: 'none',
}

/** Finds the card that a label probably means. Excludes leaders and the line's own code. */
export async function findReplacementCode(
  label: string,
  deckColor: string | null,
  excludeCode: string,
): Promise<ReplacementSuggestion> {
  const found = label ? await searchCardDb(label, 50) : []
  const allowed = found.filter(
    (card) => upperTrimmed(card.type) !== 'LEADER' && upperTrimmed(card.code) !== upperTrimmed(excludeCode),
  )
  const named = allowed.filter((card) => normalizeName(card.name) === normalizeName(label))
  // Cards whose name equals the label push out the other hits; those are used only if no name
  // fits, and then the confidence is low even when the color matches.
  const candidates = named.length > 0 ? named : allowed
  const inColor = deckColor
    ? candidates.find((card) => upperTrimmed(card.color) === upperTrimmed(deckColor))
    : undefined
  // Color only chooses among the candidates: an exact name in another color still beats a partial
  // hit in the deck's color, with medium confidence.
  const pick = inColor ?? candidates[0]
  if (!pick) return NO_SUGGESTION
  const whenNamed = inColor ? 'high' : 'medium'
  return {
    code: pick.code,
    name: pick.name,
    type: pick.type,
    color: pick.color,
    confidence: named.length > 0 ? whenNamed : 'low',
  }
}
