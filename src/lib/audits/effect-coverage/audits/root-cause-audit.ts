/*
 * Sorts the unsupported cards by the gap that keeps them from being automated. Each card gets a
 * reason from categorizeUnsupported, which is translated into a broad bucket and a finer
 * sub-cause. Two tallies are filled side by side, one for buckets with their clause signatures and
 * one for sub-causes, and they are joined again when the rows are built.
 */
import { Tally } from '@/lib/audits/frame/tally'
import { pctOf } from '@/lib/simulator/attack-log/attack-decision-log'
import type { AuditedCatalog, AuditReport } from '../audited-cards'
import { CauseTally, type SignatureCount } from '../clause-signature'
import { categorizeUnsupported, type UnsupportedReason } from './unsupported-audit'

export const ROOT_CAUSE_STORAGE_KEY = 'dozad_rootcause_audit_v1'

export type RootCauseBucket =
  'Missing Timing Detection' | 'Missing Resolver' | 'Missing Pattern Family' | 'Multi-step Dependency'

/**
 * Several reasons may share a bucket, but no two share a sub-cause. The record type requires an
 * entry for each reason, so a new reason can't be added without choosing its bucket.
 */
const CAUSES: Record<UnsupportedReason, [RootCauseBucket, subCause: string]> = {
  'No recognized timing block': ['Missing Timing Detection', 'No recognized timing block'],
  'Unknown timing keyword': ['Missing Timing Detection', 'Unknown timing keyword'],
  'Recognized timing — no resolver': ['Missing Resolver', 'Recognized timing header without resolver'],
  'Missing pattern family': ['Missing Pattern Family', 'No parser pattern'],
  'Unrecognized clause shape': ['Missing Pattern Family', 'Clause shape unknown'],
  'Multi-step parser failure': ['Multi-step Dependency', 'Step A supported, Step B unsupported'],
  'Unsupported action': ['Missing Resolver', 'Pattern recognized — runtime action unsupported'],
}

/** Returns the gap that would have to be closed to support a card. */
export function bucketForUnsupported(effect: string, reason: UnsupportedReason) {
  const [bucket, subCause] = CAUSES[reason]
  // The word is looked for in the whole text, not just in brackets, and it matters only if no
  // known timing was found. With any other bucket, a mention of "trigger" leaves the sub-cause as
  // it is.
  const isMissedTrigger = bucket === 'Missing Timing Detection' && /\btrigger\b/i.test(effect)
  return { bucket, subCause: isMissedTrigger ? 'Trigger not detected' : subCause }
}

export type RootCauseRow = {
  bucket: RootCauseBucket
  count: number
  percentOfUnsupported: number
  coverageGainPct: number
  examples: string[]
  subCauses: { subCause: string; count: number }[]
  topSignatures: SignatureCount[]
}

/**
 * `bucket` is that of the first card with the signature, even if later cards with it belong
 * elsewhere.
 */
export type RootCauseSignature = SignatureCount & { bucket: RootCauseBucket; examples: string[] }

export type RootCauseAudit = AuditReport & {
  unsupportedCardsTotal: number
  rows: RootCauseRow[]
  topSignaturesGlobal: RootCauseSignature[]
}

export function buildRootCauseAudit({ head, durationMs, unsupported }: AuditedCatalog): RootCauseAudit {
  const tally = new CauseTally<RootCauseBucket>()
  const subCauses = new Tally<string, { bucket: RootCauseBucket }>()
  for (const card of unsupported) {
    const { reason, unmatched } = categorizeUnsupported(card)
    const { bucket, subCause } = bucketForUnsupported(card.effect, reason)
    // Cards that failed at their timing, or whose text gave no unmatched clause, have nothing to
    // group by. Their whole effect text stands in for the clauses.
    tally.add(bucket, card, unmatched.length > 0 ? unmatched : [card.effect])
    // Storing the bucket once per sub-cause is enough, as each sub-cause occurs in just one
    // bucket. If two buckets used the same wording, their counts would merge under the first.
    subCauses.add(subCause, undefined, () => ({ bucket }))
  }
  // The same count is set against two bases: 20 cards may be 20 of 100 unsupported ones, but 20 of
  // 1000 scanned ones.
  const rows = tally.ranked().map(({ cause, count, examples, topSignatures }) => ({
    bucket: cause,
    count,
    percentOfUnsupported: pctOf(count, unsupported.length),
    coverageGainPct: pctOf(count, head.cardsScanned),
    examples,
    subCauses: subCauses
      .ranked()
      .filter(({ bucket }) => bucket === cause)
      .map(({ key, count }) => ({ subCause: key, count })),
    topSignatures,
  }))
  const topSignaturesGlobal = tally.signatures
    .top(50)
    .map(({ signature, count, group, sample, examples }) => ({
      signature,
      count,
      bucket: group,
      sample,
      examples,
    }))
  return { ...head, unsupportedCardsTotal: unsupported.length, durationMs, rows, topSignaturesGlobal }
}
