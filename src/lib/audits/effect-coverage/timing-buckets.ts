// The audits' own groups of bracket labels, which cover more than the parser's seven timings.
import { bracketLabelsOf, innerTextOf } from './bracket-labels'

export const KEYWORD_HEADER_RE =
  /^\s*(?:rush(?:\s*:\s*character)?|blocker|double\s*attack|banish|counter(?:\s*(?:[+\-−]\s*)?\d+)?)\s*$/i

/**
 * The first pattern that fits wins: [Blocker] is a keyword header, and [End of Your Turn] belongs to "Your
 * Turn".
 */
const TIMING_BUCKET_PATTERNS = [
  ['Recognized Keyword Header', KEYWORD_HEADER_RE],
  ['Blocker', /\bblocker\b/i],
  ['On Play', /\bon\s*play\b/i],
  ['Trigger', /\btrigger\b/i],
  ['Counter', /\bcounter\b/i],
  ['On K.O.', /\bon\s*k\.?\s*o\.?\b/i],
  ['When Attacking', /\bwhen\s*attacking\b/i],
  ['On Block', /\bon\s*block\b/i],
  ["Opponent's Attack", /\bopponent'?s?\s*attack\b/i],
  ["Opponent's Turn", /\bopponent'?s?\s*turn\b/i],
  ['Your Turn', /\b(?:on\s*)?your\s*turn\b/i],
  ['DON!! xN', /don!!?\s*(?:x\s*)?(?:-\s*)?\d/i],
  ['Activate Main', /\bactivate\s*(?::\s*)?main\b/i],
  ['End of Turn', /\bend\s*of\s*(?:(?:your|opponent'?s?)\s*)?turn\b/i],
] as const

export const TIMING_BUCKET_ORDER = [
  ...TIMING_BUCKET_PATTERNS.map(([bucket]) => bucket),
  'Multiple Timing Combination',
  'Unknown Timing',
] as const

export type TimingBucket = (typeof TIMING_BUCKET_ORDER)[number]

type BucketPatterns = readonly (readonly [TimingBucket, RegExp])[]

export function classifyTimingHeader(label: string, patterns: BucketPatterns = TIMING_BUCKET_PATTERNS) {
  return patterns.find(([, pattern]) => pattern.test(innerTextOf(label)))?.[0]
}

/**
 * Returns a list of exactly one bucket. "Recognized Keyword Header" is only used if the card has no other.
 */
export const timingBucketsForCard = (effect: string) => bucketsUnder(TIMING_BUCKET_PATTERNS, effect)

/** Like `timingBucketsForCard`, but with the old rules, which didn't recognise keyword headers. */
export const timingBucketsForCardLegacy = (effect: string) =>
  bucketsUnder(TIMING_BUCKET_PATTERNS.slice(1), effect)

function bucketsUnder(patterns: BucketPatterns, effect: string): [TimingBucket] {
  const buckets = new Set(
    bracketLabelsOf(effect).flatMap((label) => classifyTimingHeader(label, patterns) ?? []),
  )
  if (buckets.size > 1) buckets.delete('Recognized Keyword Header')
  if (buckets.size > 1) return ['Multiple Timing Combination']
  return [[...buckets][0] ?? 'Unknown Timing']
}
