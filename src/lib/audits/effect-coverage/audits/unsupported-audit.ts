/*
 * Finds out at which stage the parsing of an unsupported card stops, and ranks the reasons. The
 * first stage is the timing; only if one is found does the recognizer look at the clauses. The
 * reason then depends on which clauses matched. The builder tallies reasons and unmatched clauses
 * together, and other audits call categorizeUnsupported for the same decision.
 */
import { traceParseGuidedSteps } from '@/lib/simulator/effect-text/parse'
import { TIMINGS } from '@/lib/simulator/effect-text/timing'
import type { AuditedCatalog, AuditReport } from '../audited-cards'
import { bracketLabelsOf, innerTextOf } from '../bracket-labels'
import { CauseTally, type SignatureCount } from '../clause-signature'
import { recognizeEffect } from '../recognizer/recognize-effect'

export const UNSUP_AUDIT_STORAGE_KEY = 'dozad_unsup_audit_v1'

export type UnsupportedReason =
  | 'Recognized timing — no resolver'
  | 'Unknown timing keyword'
  | 'No recognized timing block'
  | 'Missing pattern family'
  | 'Unrecognized clause shape'
  | 'Multi-step parser failure'
  | 'Unsupported action'

/** Labels that exist in the game, even if the parser has no timing for them. */
const KNOWN_TIMING_REGEXES = [
  /on\s*play/i,
  /when\s*attacking/i,
  /on\s*k\.?\s*o/i,
  /\btrigger\b/i,
  /activate\s*:\s*main/i,
  /end\s*of\s*your\s*turn/i,
  /end\s*of\s*opponent'?s?\s*turn/i,
  /\bmain\b/i,
  /counter/i,
  /on\s*block/i,
  /don!!?\s*x\s*\d/i,
  /once\s*per\s*turn/i,
  /your\s*turn/i,
  /opponent'?s?\s*turn/i,
  /rush/i,
  /blocker/i,
  /banish/i,
  /double\s*attack/i,
]

/**
 * Most patterns may match anywhere in the label, so variants are covered: "[DON!! x2]" and
 * "[Opponent's Turn]" are both known.
 */
export const isKnownTimingLabel = (label: string) =>
  KNOWN_TIMING_REGEXES.some((pattern) => pattern.test(innerTextOf(label)))

/** Returns why a card is unsupported, and which clauses matched no pattern of the recognizer. */
export function categorizeUnsupported({ effect }: { effect: string }): {
  reason: UnsupportedReason
  unmatched: string[]
} {
  // A single timing found in the text is enough to go on to the clauses.
  if (!TIMINGS.some((timing) => traceParseGuidedSteps(effect, timing).timingFound)) {
    // The recognizer isn't run in this case, so the list is empty even if the text has clauses
    // that it wouldn't match. Callers that need a text to group by must supply their own.
    return { reason: explainMissingTiming(bracketLabelsOf(effect)), unmatched: [] }
  }
  const { matches, unmatched } = recognizeEffect(effect)
  // Matched and unmatched clauses give four outcomes. Neither means a missing pattern family, only
  // unmatched ones an unrecognized shape, only matched ones an unsupported action, and a mixture a
  // multi-step failure.
  if (matches.length === 0) {
    return {
      reason: unmatched.length === 0 ? 'Missing pattern family' : 'Unrecognized clause shape',
      unmatched,
    }
  }
  return { reason: unmatched.length === 0 ? 'Unsupported action' : 'Multi-step parser failure', unmatched }
}

function explainMissingTiming(labels: string[]): UnsupportedReason {
  // One known label outweighs any number of unknown ones. With "[Blocker] [Foo]" the gap is the
  // resolver, not the vocabulary.
  if (labels.some(isKnownTimingLabel)) return 'Recognized timing — no resolver'
  return labels.length > 0 ? 'Unknown timing keyword' : 'No recognized timing block'
}

export type ReasonRow = {
  reason: UnsupportedReason
  count: number
  examples: string[]
  topClauseSignatures: SignatureCount[]
}

/** `count` counts clauses; `reason` is that of the first card. */
export type UnsupportedSignature = SignatureCount & { reason: UnsupportedReason; examples: string[] }

/**
 * `totalSignatures` counts all distinct signatures, while `topSignatures` holds at most 50 of
 * them.
 */
export type UnsupportedAudit = AuditReport & {
  unsupportedCardsTotal: number
  reasons: ReasonRow[]
  topSignatures: UnsupportedSignature[]
  totalSignatures: number
}

export function buildUnsupportedAudit({ head, durationMs, unsupported }: AuditedCatalog): UnsupportedAudit {
  const tally = new CauseTally<UnsupportedReason>()
  for (const card of unsupported) {
    const { reason, unmatched } = categorizeUnsupported(card)
    tally.add(reason, card, unmatched)
  }
  return {
    ...head,
    unsupportedCardsTotal: unsupported.length,
    durationMs,
    reasons: tally.ranked().map(({ cause, count, examples, topSignatures }) => ({
      reason: cause,
      count,
      examples,
      topClauseSignatures: topSignatures,
    })),
    topSignatures: tally.signatures.top(50).map(({ signature, count, group, sample, examples }) => ({
      signature,
      count,
      reason: group,
      sample,
      examples,
    })),
    totalSignatures: tally.signatures.size,
  }
}
