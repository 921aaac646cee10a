/*
 * Checks whether a fixed set of card codes found in the parsed decks was already in the raw deck
 * text or appeared during parsing. loadSourceMapping resolves the decks, toRow compares each
 * parsed entry with the raw lines, and buildSourceMapping gathers the suspicious entries of all
 * decks for diagnoseMapping. The verdict rests on presentInRawSource alone; the resolved type and
 * name serve the report and its examples.
 */
import { distinct } from '@/lib/audits/lists'
import { countWhere } from '@/lib/base/count-where'
import type { DeckLookups } from '@/lib/dozad-test-runner/build-side'
import { upperTrimmed } from '../card-names'
import { STARTER_DECKS_FILE } from '../code-locations'
import { getLossLookupType, type ParsedDeck, type ResolvedDecks, resolveAllDecks } from '../loaded-deck'
import type { DeckRun } from '../map-sequentially'
import { isDeclaredLeaderOf, nameDeck, rawLinesOf } from '../starter-lines'

export const DECK_SRC_MAP_AUDIT_STORAGE_KEY = 'dozad_deck_src_map_audit_v1'

/** Leaders that are easily confused with Characters of the same name. */
const DECK_SRC_MAP_SUSPICIOUS_CODES = ['OP01-031', 'OP02-001', 'OP02-093', 'OP05-002', 'OP06-001', 'OP07-097']

export const NOTHING_SUSPICIOUS = 'No suspicious entries found.'

export type DeckSrcMapAudit = ReturnType<typeof buildSourceMapping>
export type DeckSrcMapEntry = ReturnType<typeof toRow>['entries'][number]

export const loadSourceMapping = (run: DeckRun) => resolveAllDecks(run, 'admin:deck-src-map-audit')

function toRow({ deck, parsed }: ParsedDeck, lookups: DeckLookups) {
  const rawLines = rawLinesOf(deck)
  const entries = parsed.entries.map(({ name, qty }) => {
    const code = upperTrimmed(name)
    // Looks up by the name as parsed, not by the upper-case code, which serves only the
    // comparisons.
    const lookup = lookups.get(name)
    const resolvedType = getLossLookupType(lookup)
    // Takes the first raw line that contains the code anywhere, ignoring the line's case:
    // 1xop01-031 matches OP01-031. Null means that the code is not in the text.
    const rawLine = rawLines.find((line) => line.toUpperCase().includes(code)) ?? null
    return {
      rawLine,
      parsedName: name,
      parsedQty: qty,
      resolverInput: name,
      resolvedType,
      resolvedName: lookup?.card?.name ?? null,
      simType: resolvedType ?? 'UNKNOWN',
      isSuspicious: DECK_SRC_MAP_SUSPICIOUS_CODES.includes(code),
      presentInRawSource: rawLine !== null,
      isDeclaredLeader: isDeclaredLeaderOf(deck, code),
    }
  })
  // parsedEntryCount counts entries, while parsedPhysicalCount counts cards: two entries of 4 and
  // 2 copies give 2 and 6.
  return {
    ...nameDeck(deck),
    declaredLeaderCode: deck.leader_code,
    rawText: deck.list,
    rawLineCount: rawLines.length,
    parsedEntryCount: entries.length,
    parsedPhysicalCount: parsed.cards.length,
    resolverInputCount: entries.length,
    entries,
    suspiciousEntries: entries.filter((entry) => entry.isSuspicious),
  }
}

export const countIntroduced = (entries: DeckSrcMapEntry[]) =>
  countWhere(entries, (entry) => !entry.presentInRawSource)

function diagnoseMapping(suspicious: DeckSrcMapEntry[]) {
  if (suspicious.length === 0)
    return { rootCause: 'none' as const, rootCauseLabel: 'none', summary: NOTHING_SUSPICIOUS }
  const introduced = countIntroduced(suspicious)
  // One introduced entry is enough for B, even if the others are in the raw text; A therefore
  // requires that all of them are there.
  if (introduced > 0) {
    return {
      rootCause: 'B' as const,
      rootCauseLabel: 'B) Parser/remapping bug introduced leader cards',
      summary: `${introduced} suspicious entries were NOT found in raw deck text — a parser/mapping step is introducing them. Investigate parseDeckList()/normalization.`,
    }
  }
  const examples = distinct(
    suspicious.map((entry) => `"${entry.resolvedName ?? '?'}"=${entry.parsedName} leader`),
  )
  return {
    rootCause: 'A' as const,
    rootCauseLabel: 'A) Deck definitions contain leader cards',
    summary: `All ${suspicious.length} suspicious entries appear verbatim in the raw deck source. No parser or mapping step transformed another card into a leader code. The starter-deck definitions in ${STARTER_DECKS_FILE} literally reference these LEADER-typed card codes (e.g. ${examples.join(', ')}). The character cards intended by their names exist under different codes that the deck authors did not use.`,
  }
}

export function buildSourceMapping({ decks, lookups }: ResolvedDecks, now: Date) {
  const rows = decks.map((deck) => toRow(deck, lookups))
  const suspiciousFlat = rows.flatMap(({ deckId, deckName, suspiciousEntries }) =>
    suspiciousEntries.map((entry) => ({ ...entry, deckId, deckName })),
  )
  // The diagnosis is spread into the report, so its rootCause, rootCauseLabel and summary become
  // top-level fields.
  return { generatedAt: now.getTime(), ...diagnoseMapping(suspiciousFlat), rows, suspiciousFlat }
}
