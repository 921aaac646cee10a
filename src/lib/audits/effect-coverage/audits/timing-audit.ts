/*
 * Lists the bracket headers that keep cards from being parsed, to show which timings are worth
 * adding. Unsupported cards are kept only if their reason lies in the timing, then each distinct
 * header of a card is tallied under a normalized key. Cards without any bracket share one
 * placeholder header. The most frequent headers become rows with a suggested mapping.
 */
import { Tally } from '@/lib/audits/frame/tally'
import type { AuditedCatalog, AuditReport } from '../audited-cards'
import { bracketLabelsOf, innerTextOf } from '../bracket-labels'
import { categorizeUnsupported, type UnsupportedReason } from './unsupported-audit'

export const TIMING_AUDIT_STORAGE_KEY = 'dozad_timing_audit_v1'

export type TimingHeaderRow = {
  /** The header as printed on the first card that has it. */
  header: string
  normalized: string
  count: number
  reason: UnsupportedReason
  examples: string[]
  currentParseResult: string
  suggestedMapping: string
}

/**
 * `noBracketCount` is a part of `cardsTimingFailed`, not an addition to it. `totalHeaders` counts
 * the distinct headers before the list is cut to 50.
 */
export type TimingAudit = AuditReport & {
  cardsTimingFailed: number
  noBracketCount: number
  headers: TimingHeaderRow[]
  totalHeaders: number
}

const NO_BRACKET = '(no bracket header)'

/**
 * The first match wins, so the exact forms must stay above the loose ones: "don!! x2" would
 * otherwise be caught by the general DON!! entry. The patterns expect the output of
 * normalizeHeader, in lower case and with single spaces.
 */
const SUGGESTED_TIMING_MAP: [RegExp, string][] = [
  [/^on ?your ?opponent'?s? ?attack$/, 'OnOpponentsAttack (NEW timing)'],
  [/^don!!? ?x? ?-? ?\d+$/, 'DON!! activation cost (NEW timing family)'],
  [/^unblockable$/, 'Keyword (handled by keyword engine)'],
  [/don!!/, 'DON!! activation cost (NEW)'],
  [/trigger/, 'Trigger variant (review)'],
]

export function suggestTimingMapping(normalized: string): string {
  return (
    SUGGESTED_TIMING_MAP.find(([pattern]) => pattern.test(normalized))?.[1] ??
    'Unknown — manual review required'
  )
}

/** Ranks the headers of the cards in which neither a timing nor any known label was found. */
export function buildTimingAudit({ head, durationMs, unsupported }: AuditedCatalog): TimingAudit {
  const tally = new Tally<string, { header: string; reason: UnsupportedReason }>(6)
  let cardsTimingFailed = 0
  let noBracketCount = 0
  for (const card of unsupported) {
    const { reason } = categorizeUnsupported(card)
    const hasNoBracket = reason === 'No recognized timing block'
    // Cards with a known label or a parsed timing fail for other reasons and are left out.
    if (!hasNoBracket && reason !== 'Unknown timing keyword') continue
    cardsTimingFailed++
    if (hasNoBracket) noBracketCount++
    const headers = hasNoBracket ? new Map([[NO_BRACKET, NO_BRACKET]]) : distinctHeaders(card.effect)
    // A card with two different headers adds to two rows, though it counts as one failed card. The
    // callback keeps the spelling and reason with which the key was first seen.
    for (const [key, header] of headers) tally.add(key, card.label, () => ({ header, reason }))
  }
  const headers = tally
    .ranked()
    .slice(0, 50)
    .map(({ key, header, count, reason, examples }) => ({
      header,
      normalized: key,
      count,
      reason,
      examples,
      currentParseResult:
        header === NO_BRACKET
          ? 'No bracket header found in effect text'
          : 'Bracket detected but not in known timing vocabulary',
      suggestedMapping: suggestTimingMapping(key),
    }))
  return { ...head, cardsTimingFailed, noBracketCount, durationMs, headers, totalHeaders: tally.size }
}

/** Maps each normalized header of a text to the header as printed. */
function distinctHeaders(effect: string): Map<string, string> {
  const headers = new Map<string, string>()
  for (const label of bracketLabelsOf(effect)) {
    const key = normalizeHeader(label)
    // An empty key comes from a label such as "[ ]" and is dropped. If one text spells a header in
    // two ways, the first spelling is kept.
    if (key && !headers.has(key)) headers.set(key, canonicalHeader(label))
  }
  return headers
}

/**
 * "[Set  Up ]" has the key "set up", while canonicalHeader shows it as "[Set  Up]": the key
 * ignores case and spacing, the printed form only loses the spaces at its ends.
 */
const normalizeHeader = (label: string) => innerTextOf(label).toLowerCase().replace(/\s+/g, ' ').trim()
const canonicalHeader = (label: string) => `[${innerTextOf(label).trim()}]`
