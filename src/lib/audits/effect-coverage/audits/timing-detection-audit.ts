/*
 * Distributes the unsupported cards over the timing buckets and relates each bucket to the
 * unsupported cards and to the whole scan. The whole effect text of a card serves as its
 * signature, so repeated signatures point to cards with alike texts.
 */
import { pctOf } from '@/lib/simulator/attack-log/attack-decision-log'
import type { AuditedCatalog, AuditReport } from '../audited-cards'
import { CauseTally, type SignatureCount } from '../clause-signature'
import { TIMING_BUCKET_ORDER, type TimingBucket, timingBucketsForCard } from '../timing-buckets'

export const TIMING_DETECTION_STORAGE_KEY = 'dozad_timing_detection_audit_v1'

export type TimingBucketRow = {
  bucket: TimingBucket
  count: number
  pctOfUnsupported: number
  coverageGainPct: number
  examples: string[]
  /** Counts whole effect texts, not clauses. */
  topSignatures: SignatureCount[]
}

export type TimingDetectionAudit = AuditReport & { unsupportedCardsTotal: number; rows: TimingBucketRow[] }

export function buildTimingDetectionAudit({
  head,
  durationMs,
  unsupported,
}: AuditedCatalog): TimingDetectionAudit {
  const tally = new CauseTally<TimingBucket>()
  // Only the first bucket of a card is used. A card with several timings is therefore counted
  // once, and its other timings don't show up in the rows.
  for (const card of unsupported) tally.add(timingBucketsForCard(card.effect)[0], card, [card.effect])
  const rows = tally.ranked(TIMING_BUCKET_ORDER).map(({ cause, count, examples, topSignatures }) => ({
    bucket: cause,
    count,
    pctOfUnsupported: pctOf(count, unsupported.length),
    coverageGainPct: pctOf(count, head.cardsScanned),
    examples,
    topSignatures,
  }))
  return { ...head, unsupportedCardsTotal: unsupported.length, durationMs, rows }
}
