/*
 * Groups the K.O. clauses of a catalogue by their normalized shape and explains for each shape why
 * it may need a choice. The recognizer finds the clauses, a tally collects them with the statuses
 * of their cards, and the most frequent shapes are passed to explainKoShape. That function parses
 * the example clause again and turns its target parameters into a reason and a suggestion.
 */
import { Tally } from '@/lib/audits/frame/tally'
import type { AuditedCatalog, AuditReport } from '../audited-cards'
import type { AutomationStatus } from '../automation-status'
import { normalizeKoClause } from '../clause-signature'
import { matchClause, recognizeEffect } from '../recognizer/recognize-effect'

export const KO_AUDIT_STORAGE_KEY = 'dozad_ko_audit_v1'

export type KoShapeRow = {
  shape: string
  rawExample: string
  /** Number of clauses, not of cards. `cardStatuses` counts clauses, too. */
  count: number
  examples: string[]
  cardStatuses: Partial<Record<AutomationStatus, number>>
  whyChoice: string
  suggestedFix: string
}

/**
 * `koCardsTotal` counts cards, and `totalShapes` counts the shapes before the list is cut to 50.
 */
export type KoAudit = AuditReport & { koCardsTotal: number; shapes: KoShapeRow[]; totalShapes: number }

export function buildKoAudit({ head, durationMs, cards }: AuditedCatalog): KoAudit {
  const tally = new Tally<string, Pick<KoShapeRow, 'rawExample' | 'cardStatuses'>>(5)
  let koCardsTotal = 0
  for (const { effect, label, result } of cards) {
    const matches = recognizeEffect(effect).matches.filter(({ pattern }) => pattern === 'koTarget')
    // A card with two K.O. clauses adds one here, but two to the clause counts below.
    if (matches.length > 0) koCardsTotal++
    for (const { clause } of matches) {
      // The callback supplies the data for a new shape, so `rawExample` stays the clause with
      // which the shape was first seen.
      const { cardStatuses } = tally.add(normalizeKoClause(clause), label, () => ({
        rawExample: clause,
        cardStatuses: {},
      }))
      // Changes the object held by the tally, so the counts build up over later clauses of the
      // same shape.
      cardStatuses[result.status] = (cardStatuses[result.status] ?? 0) + 1
    }
  }
  const shapes = tally
    .ranked()
    .slice(0, 50)
    .map(({ key, rawExample, count, examples, cardStatuses }) => {
      // The explanation rests on the example clause alone. Other clauses of the shape may differ
      // from it in details that normalizing removed.
      const { why, fix } = explainKoShape(rawExample)
      return { shape: key, rawExample, count, examples, cardStatuses, whyChoice: why, suggestedFix: fix }
    })
  return { ...head, koCardsTotal, durationMs, shapes, totalShapes: tally.size }
}

export type KoExplanation = { why: string; fix: string }

/** Explains why a K.O. clause needs a player's choice, and which rule could resolve it automatically. */
export function explainKoShape(clause: string): KoExplanation {
  // Only the first action of the clause is read. A clause that doesn't match, or has no
  // parameters, is treated as one target on any side without a filter. The checks below run from
  // the most specific case to the most general, so their order decides the answer.
  const { upTo = 1, side = 'any', filter } = matchClause(clause)?.actions[0]?.params ?? {}
  if (upTo >= 99) {
    return {
      why: 'Mass KO already classifies as auto — appears here only if other clauses gate the card',
      fix: 'Inspect sibling clauses on the same card; KO step itself is fine',
    }
  }
  // The text alone wouldn't do, since "one of your" also occurs in "one of your opponent's
  // characters".
  if (side === 'owner' && /your\s+character|one of your/i.test(clause)) {
    return {
      why: "Targets one of YOUR characters; resolver lacks an 'owner-single-target' deterministic path",
      fix: 'Auto-resolve when exactly one own character matches (selfOnly when on-board count === 1)',
    }
  }
  if (/your opponent'?s\s+leader/i.test(clause)) {
    return {
      why: "Targets opponent's Leader (single fixed target) but parser did not flag leaderOnly",
      fix: "Set leaderOnly=true in koTarget when subject explicitly names opponent's Leader",
    }
  }
  // Compares with undefined so that a limit of 0 is kept. A filter with maxCost 4 and upTo 1 gives
  // "cost ≤ 4 (upTo=1)".
  const limits = Object.entries({
    'cost ≤': filter?.maxCost,
    'cost ≥': filter?.minCost,
    'power ≤': filter?.maxPower,
  })
    .filter(([, limit]) => limit !== undefined)
    .map(([words, limit]) => `${words} ${limit}`)
  if (limits.length > 0) {
    return {
      why: `Choice between multiple opp characters matching ${limits.join(', ')} (upTo=${upTo})`,
      fix: `Auto-resolve when exactly ${upTo} opp character matches the filter on board; otherwise still choice`,
    }
  }
  // A clause whose side is "any" is explained as aimed at the opponent, here and in the next case.
  if (side !== 'owner' && upTo === 1) {
    return {
      why: "Pick 1 of opponent's characters — multiple legal targets",
      fix: 'Auto-resolve only when opponent has exactly 1 character in play',
    }
  }
  if (side !== 'owner' && upTo > 1) {
    return {
      why: `Pick up to ${upTo} of opponent's characters — combinatorial choice`,
      fix: `Auto when opp character count ≤ ${upTo} (forced full selection)`,
    }
  }
  // Left over are mainly clauses on the owner's side whose wording fitted none of the cases above.
  // The raw parameters are shown so that the shape can be identified.
  return {
    why: `Parsed koTarget side=${side}, upTo=${upTo}, filter=${filter ? JSON.stringify(filter) : 'none'}`,
    fix: 'Add a deterministic flag covering this target shape',
  }
}
