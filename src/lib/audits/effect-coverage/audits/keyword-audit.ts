/*
 * Finds cards that are classified as unsupported although their text has a label that an engine
 * handles. Each label's pattern is tested against the unsupported cards of the catalog, which
 * gives one row per label with a count and examples. A second pass counts the cards that match at
 * least one pattern, and from it comes the share by which the unsupported cards could shrink.
 */
import { pctOf } from '@/lib/simulator/attack-log/attack-decision-log'
import type { AuditedCard, AuditedCatalog, AuditReport } from '../audited-cards'

export const KEYWORD_AUDIT_STORAGE_KEY = 'dozad_keyword_audit_v1'

/** Labels that an engine of the simulator handles, wherever they are in a text. */
const KEYWORD_AUDIT_DEFS: [tag: string, header: string, pattern: RegExp, engine: string][] = [
  ['Blocker', '[Blocker]', /\[\s*blocker\s*\]/i, 'Blocker keyword engine'],
  ['Rush', '[Rush]', /\[\s*rush(?:\s*:\s*character)?\s*\]/i, 'Rush keyword engine'],
  ['DoubleAttack', '[Double Attack]', /\[\s*double\s*attack\s*\]/i, 'Double Attack keyword engine'],
  ['Banish', '[Banish]', /\[\s*banish\s*\]/i, 'Banish keyword engine'],
  ['Counter', '[Counter]', /\[\s*counter\s*\]/i, 'Counter event engine'],
  ['Trigger', '[Trigger]', /\[\s*trigger\s*\]/i, 'Trigger reveal engine'],
  ['OnKO', '[On K.O.]', /\[\s*on\s+k\.?\s*o\.?\s*\]/i, 'On K.O. timing engine'],
  ['OnPlay', '[On Play]', /\[\s*on\s+play\s*\]/i, 'On Play timing engine'],
  [
    'EndOfYourTurn',
    '[End of Your Turn]',
    /\[\s*end\s+of\s+your\s+turn\s*\]/i,
    'End of Your Turn timing engine',
  ],
]

export type KeywordRow = {
  tag: string
  header: string
  count: number
  currentBucket: string
  suggestedBucket: string
  engine: string
  examples: string[]
}

export type KeywordAudit = AuditReport & {
  unsupportedCardsTotal: number
  rows: KeywordRow[]
  /** Counts each card once, even if it is in several rows. */
  misclassifiedCardCount: number
  /**
   * Share of the unsupported cards that have a known label: 2 of 3 gives 66.7.
   */
  reductionPct: number
  misclassifiedExamples: string[]
}

const examplesOf = (cards: AuditedCard[], limit: number) => cards.slice(0, limit).map(({ label }) => label)

export function buildKeywordAudit({ head, durationMs, unsupported }: AuditedCatalog): KeywordAudit {
  const rows = KEYWORD_AUDIT_DEFS.map(([tag, header, pattern, engine]) => {
    // The patterns must stay without the g flag. With it, test would remember its position from
    // one text to the next and miss matches.
    const cards = unsupported.filter(({ effect }) => pattern.test(effect))
    return {
      tag,
      header,
      count: cards.length,
      currentBucket: 'Unsupported',
      suggestedBucket: 'Keyword (handled by keyword engine)',
      engine,
      examples: examplesOf(cards, 8),
    }
  })
  // Adding up the rows would be too high: a card with [Blocker] and [On Play] is in two of them.
  const misclassified = unsupported.filter(({ effect }) =>
    KEYWORD_AUDIT_DEFS.some(([, , pattern]) => pattern.test(effect)),
  )
  // The sort is stable, so labels with equal counts stay in the order of their definitions, and
  // labels without cards remain at the end.
  return {
    ...head,
    unsupportedCardsTotal: unsupported.length,
    durationMs,
    rows: rows.sort((a, b) => b.count - a.count),
    misclassifiedCardCount: misclassified.length,
    reductionPct: pctOf(misclassified.length, unsupported.length),
    misclassifiedExamples: examplesOf(misclassified, 20),
  }
}
