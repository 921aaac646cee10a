/*
 * Examines unsupported cards whose timing bucket is unknown or in which no clause was found, and
 * gives a likely cause for each. The cause is derived from the effect text alone by
 * classifyUnknownTiming, while describeParse records what the parser had reported. Every such card
 * goes into the tally once and is listed in one or both of the two groups.
 */
import { pctOf } from '@/lib/simulator/attack-log/attack-decision-log'
import { TIMINGS } from '@/lib/simulator/effect-text/timing'
import type { AuditedCard, AuditedCatalog, AuditReport } from '../audited-cards'
import { bracketLabelsOf } from '../bracket-labels'
import { CauseTally, type SignatureCount } from '../clause-signature'
import { timingBucketsForCard } from '../timing-buckets'

export const UNKNOWN_TIMING_STORAGE_KEY = 'dozad_unknown_timing_audit_v1'

/**
 * The single source of the allowed causes: the type below is derived from it, and the list is also
 * handed to the tally when the rows are ranked.
 */
const UNKNOWN_TIMING_BUCKETS = [
  'No timing header found',
  'Passive effect text',
  'Conditional static ability',
  'API formatting issue',
  'Multi-paragraph parse failure',
  'Errata formatting issue',
  'Unknown',
] as const

type RootCause = (typeof UNKNOWN_TIMING_BUCKETS)[number]

export type UnknownTimingRow = {
  bucket: RootCause
  count: number
  pctOfUnknown: number
  examples: string[]
  topSignatures: SignatureCount[]
}

export type UnknownTimingCard = {
  code: string
  name: string
  set: string | null
  effect: string
  parserOutput: string
  failureReason: string
  bucket: RootCause
  /**
   * True if the parser found no clauses at all, whatever the timing bucket says.
   */
  timingIsNull: boolean
}

/** A card can be in both `topUnknown` and `topNullTiming`, but counts only once in `rows`. */
export type UnknownTimingAudit = AuditReport & {
  unknownTimingTotal: number
  nullTimingTotal: number
  rows: UnknownTimingRow[]
  topUnknown: UnknownTimingCard[]
  topNullTiming: UnknownTimingCard[]
}

export function buildUnknownTimingAudit({
  head,
  durationMs,
  unsupported,
}: AuditedCatalog): UnknownTimingAudit {
  const tally = new CauseTally<RootCause>()
  const unknown: UnknownTimingCard[] = []
  const nullTiming: UnknownTimingCard[] = []
  for (const card of unsupported) {
    const { code, name, effect } = card
    const isUnknown = timingBucketsForCard(effect)[0] === 'Unknown Timing'
    const timingIsNull = card.clauses.total === 0
    // The two conditions are independent. A card may have a known bucket and still no clauses, so
    // either one is enough to be examined.
    if (!isUnknown && !timingIsNull) continue
    const { bucket, reason } = classifyUnknownTiming(effect)
    // Tallied before the card is listed, and outside both conditions below, so that a card in both
    // groups isn't counted twice.
    tally.add(bucket, card, [effect])
    const parserOutput = describeParse(card)
    // One object serves both lists, so a card that is in both shares its entry.
    const listed = {
      code,
      name,
      set: card.result.set,
      effect,
      parserOutput,
      failureReason: reason,
      bucket,
      timingIsNull,
    }
    if (isUnknown) unknown.push(listed)
    if (timingIsNull) nullTiming.push(listed)
  }
  const largerGroup = Math.max(unknown.length, nullTiming.length)
  return {
    ...head,
    unknownTimingTotal: unknown.length,
    nullTimingTotal: nullTiming.length,
    durationMs,
    rows: tally.ranked(UNKNOWN_TIMING_BUCKETS).map(({ cause, count, ...rest }) => ({
      bucket: cause,
      count,
      pctOfUnknown: pctOf(count, largerGroup),
      ...rest,
    })),
    topUnknown: unknown.slice(0, 50),
    topNullTiming: nullTiming.slice(0, 50),
  }
}

function describeParse({ result, clauses }: AuditedCard): string {
  return [
    `status=${result.status}`,
    `reason=${result.reason}`,
    `clauses total=${clauses.total} parsed=${clauses.parsed} unknown=${clauses.unknown}`,
    `timings tried=[${TIMINGS.join(',')}]`,
    `matched=${result.unknownTimings.join(',') || 'none'}`,
  ].join('; ')
}

/**
 * The keys are shown to the reader as part of the reason. Brackets are compared by number only:
 * "[Main] draw]" splits into two and three parts and is reported. Tabs and line feeds are left out
 * of the control characters, so ordinary line breaks are no fault, whereas a carriage return is.
 */
const MALFORMATIONS: Record<string, (text: string) => boolean> = {
  'unbalanced brackets': (text) => text.split('[').length !== text.split(']').length,
  'literal \\n/\\r escapes': (text) => /\\[nrt]/.test(text),
  'HTML entities': (text) => /&(?:amp|lt|gt|quot|#\d+);/i.test(text),
  // biome-ignore lint/suspicious/noControlCharactersInRegex: they are what it looks for
  'control chars': (text) => /[\u0000-\u0008\u000b-\u001f\u007f]/.test(text),
}

/**
 * These two patterns are tried only on texts without any bracket label. A bare "if" or "while"
 * must be followed by another word.
 */
const CONDITIONAL = /\b(?:if|while)\s+\w|\bduring\s+(?:your|opponent'?s?)\s+turn\b|\bonce\s+per\s+turn\b/i
const PASSIVE = /\b(?:this\s+card|cannot\s+be|treated\s+as|is\s+also|all\s+of\s+your|your\s+leader)\b/i

/**
 * The checks depend on their order, as a text may fit several. Errata notes and malformed text
 * come first, because brackets and wording say little about a damaged text. Labels come before
 * wording: a text with one label is "Unknown" even if it also contains a condition.
 */
export function classifyUnknownTiming(effect: string): { bucket: RootCause; reason: string } {
  const cause = (bucket: RootCause, reason: string) => ({ bucket, reason })
  if (/\berrata\b/i.test(effect)) {
    return cause(
      'Errata formatting issue',
      'Contains ERRATA marker — formatted as errata note, not a timing block',
    )
  }
  // Collects all faults, not just the first, so the reason can name several. An empty array adds
  // nothing to the flattened list.
  const faults = Object.entries(MALFORMATIONS).flatMap(([name, applies]) => (applies(effect) ? name : []))
  if (faults.length > 0) return cause('API formatting issue', `API text malformed (${faults.join(', ')})`)

  const labels = bracketLabelsOf(effect)
  if (labels.length > 1) {
    return cause(
      'Multi-paragraph parse failure',
      `${labels.length} bracket blocks present, none recognized as timing`,
    )
  }
  if (labels.length === 1) return cause('Unknown', `Single unrecognized header ${labels[0]}`)
  // Tested before the passive wording, since many conditions mention it: "If your leader is
  // active, this card gains power" fits both and counts as conditional.
  if (CONDITIONAL.test(effect)) {
    return cause('Conditional static ability', 'Static conditional text without a timing header')
  }
  if (PASSIVE.test(effect)) {
    return cause('Passive effect text', 'Passive/static effect text without a timing header')
  }
  // Changes only the reason; an empty text has the same bucket as one without any marker.
  if (!effect.trim()) return cause('No timing header found', 'Effect text is empty/whitespace')
  return cause('No timing header found', 'No [Header] brackets and no static-ability markers detected')
}
