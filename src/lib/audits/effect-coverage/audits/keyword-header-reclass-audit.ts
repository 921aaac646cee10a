/*
 * Measures what recognizing keyword headers changes for a catalogue. Each card is first turned
 * into one before-and-after record: its timing bucket under the legacy rule and under the present
 * one, and its status with and without the supported_keyword outcome. All figures of the report
 * are then counts over that one list of records, so they can't disagree about which cards were
 * compared.
 */
import type { AuditedCard, AuditedCatalog, AuditReport } from '../audited-cards'
import { type AutomationStatus, isUnsupported } from '../automation-status'
import { bracketLabelsOf, innerTextOf } from '../bracket-labels'
import {
  KEYWORD_HEADER_RE,
  type TimingBucket,
  timingBucketsForCard,
  timingBucketsForCardLegacy,
} from '../timing-buckets'

export const KEYWORD_HEADER_RECLASS_STORAGE_KEY = 'dozad_keyword_header_reclass_audit_v1'

export type ReclassifiedCard = {
  code: string
  name: string
  set: string | null
  effect: string
  oldBucket: TimingBucket
  newBucket: TimingBucket
  oldStatus: AutomationStatus
  newStatus: AutomationStatus
  keywords: string[]
}

/** Compares the results for all scanned cards before and after keyword headers were recognized. */
export type KeywordHeaderReclassAudit = AuditReport & {
  unknownTimingBefore: number
  unknownTimingAfter: number
  recognizedKeywordHeader: number
  unsupportedBefore: number
  unsupportedAfter: number
  supportedKeywordAfter: number
  movedOutOfUnknown: number
  movedToSupportedKeyword: number
  /**
   * At most 100 cards, in catalogue order rather than by rank. A card that qualifies on both
   * grounds is listed once.
   */
  topMoved: ReclassifiedCard[]
}

const leftUnknown = (card: ReclassifiedCard) =>
  card.oldBucket === 'Unknown Timing' && card.newBucket !== 'Unknown Timing'
/**
 * The new status alone proves a change, because compareRules never gives supported_keyword as an
 * old status.
 */
const becameSupported = (card: ReclassifiedCard) => card.newStatus === 'supported_keyword'

export function buildKeywordHeaderReclassAudit({
  head,
  durationMs,
  cards,
}: AuditedCatalog): KeywordHeaderReclassAudit {
  const compared = cards.map(compareRules)
  const countWhere = (holds: (card: ReclassifiedCard) => boolean) => compared.filter(holds).length
  return {
    ...head,
    durationMs,
    unknownTimingBefore: countWhere(({ oldBucket }) => oldBucket === 'Unknown Timing'),
    unknownTimingAfter: countWhere(({ newBucket }) => newBucket === 'Unknown Timing'),
    recognizedKeywordHeader: countWhere(({ newBucket }) => newBucket === 'Recognized Keyword Header'),
    unsupportedBefore: countWhere(({ oldStatus }) => isUnsupported(oldStatus)),
    unsupportedAfter: countWhere(({ newStatus }) => isUnsupported(newStatus)),
    supportedKeywordAfter: countWhere(becameSupported),
    movedOutOfUnknown: countWhere(leftUnknown),
    movedToSupportedKeyword: countWhere(becameSupported),
    topMoved: compared.filter((card) => leftUnknown(card) || becameSupported(card)).slice(0, 100),
  }
}

/**
 * The status before the change isn't stored anywhere, so it is rebuilt: a card that is
 * supported_keyword now counts as unsupported then, and any other status is taken as unchanged. Of
 * the buckets, only the first one of each rule takes part in the comparison. The keywords keep
 * their brackets, although the pattern is tested on the text inside them.
 */
function compareRules({ code, name, effect, result: { set, status } }: AuditedCard): ReclassifiedCard {
  return {
    code,
    name,
    set,
    effect,
    oldBucket: timingBucketsForCardLegacy(effect)[0],
    newBucket: timingBucketsForCard(effect)[0],
    oldStatus: status === 'supported_keyword' ? 'unsupported' : status,
    newStatus: status,
    keywords: bracketLabelsOf(effect).filter((label) => KEYWORD_HEADER_RE.test(innerTextOf(label))),
  }
}
