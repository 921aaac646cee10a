/*
 * Turns an untrusted answer into a complete `PregradeAnalysis`. The detection is settled first,
 * because it decides which findings and guides are read and whether a verdict is possible at all.
 * A failed detection ends in neutral ratings; otherwise crop complaints are removed if the borders
 * are confirmed, the ratings are escalated and the debug geometry is added. Saved results can pass
 * through again, so the steps that add tips or reasons first check whether they are already there.
 * `checkBoundary` is a separate step for callers, applied to a finished analysis.
 */
import { asRecord, type JsonRecord } from '@/lib/providers/lenient-readers'
import { CONFIDENCE_LEVELS, clampRating, readText, readTexts } from '../answer-values'
import { type CenteringGuides, computeCentering } from '../borders/centering'
import {
  type CardDetection,
  normalizeBox,
  normalizeCardDetection,
  normalizeCenteringSide,
} from '../borders/detection'
import { CARD_SIDES, type PerSide, perSide } from '../card-sides'
import {
  CATEGORIES,
  type CenteringSide,
  MAX_SUGGESTIONS,
  PHOTO_QUALITIES,
  type PregradeAnalysis,
  RATINGS,
  RISKS,
} from './analysis'
import { normalizeAnnotations } from './annotations'
import { escalate } from './escalation'
import { buildDebugGeometry, type ConfirmedBorders, logGuideDrift } from './overlay-geometry'

type Options = ConfirmedBorders & { closeupSides?: PerSide<boolean> }

const PLAIN_SUMMARY = 'Analysis complete.'
const PLACEMENT_TIP =
  'Place the card flat on a plain background, fill the frame, avoid glare, and keep all four corners visible.'
const RETAKE_TIP = 'Retake the photo with one full card on a plain background and keep the camera straight.'
const LOW_BOUNDARY_WARNING = 'Card boundaries were hard to isolate, so advanced image analysis was reduced.'
/**
 * Also matches both tips above, so a saved analysis loses them when it is read again with
 * confirmed borders.
 */
const CROP_COMPLAINT =
  /cropped|incomplete|full[- ]card|all four corners|corners visible|edges visible|card edges are unclear|no trading card detected|please upload a clear photo/i

const isCropRelatedMessage = (text: string) => CROP_COMPLAINT.test(text)

/** Whether the response contains any rating. Without one, the result would consist only of fallbacks. */
export const hasRatings = (answer: JsonRecord) =>
  RISKS.some((risk) => risk === answer.overallRisk) ||
  CATEGORIES.some((category) => RATINGS.some((rating) => rating === answer[category]))

/**
 * Validates the AI's response or a saved analysis, and adjusts its ratings. Never throws: invalid values are
 * replaced by defaults.
 */
export function normalizeAnalysis(raw: unknown, options: Options = {}): PregradeAnalysis {
  const answer = asRecord(raw)
  // One confirmed side is not enough: both need refined guides and a box.
  const isConfirmed = CARD_SIDES.every(
    (side) => options.refined?.[side] && options.detectedBounds?.[`${side}Box`],
  )
  const detection = overrideDetection(normalizeCardDetection(answer.cardDetection), options, isConfirmed)
  const read = readAnswer(answer, detection, options)
  // Leaves before the escalation, so `debugGeometry` stays null and the text cannot alter the
  // neutral ratings.
  if (!detection.ok) return withoutVerdict(read)

  // Complaints go first because escalation searches the summary and issues for damage and looks at
  // the photo quality. A removed complaint then has no influence on ratings or risk.
  const analysis = escalate(isConfirmed ? withoutCropComplaints(read, answer) : read)
  // Uses the escalated annotations, from which implausibly placed findings are already gone.
  const debugGeometry = buildDebugGeometry(analysis.annotations, options)
  if (debugGeometry) logGuideDrift(debugGeometry)
  return { ...analysis, debugGeometry }
}

/** Replaces the card's position found by the AI with the one that the user confirmed. */
function overrideDetection(
  seen: CardDetection,
  { detectedBounds }: Options,
  isConfirmed: boolean,
): CardDetection {
  if (!detectedBounds) return seen
  // A copy, because the loop still reads the AI's boxes and counts from `seen`.
  const detection = { ...seen }
  for (const side of CARD_SIDES) {
    // An invalid or missing box falls back to the AI's. With neither, the side keeps what the AI
    // reported.
    const box = normalizeBox<'photo'>(detectedBounds[`${side}Box`]) ?? seen[`${side}Box`]
    if (!box) continue
    detection[`${side}Box`] = box
    detection[`${side}Detected`] = true
    // Without confirmation a box proves at least one card but does not refute a second: 0 becomes
    // 1, while 2 stays 2 and fails the check below.
    detection[`${side}CardCount`] = isConfirmed ? 1 : Math.max(1, seen[`${side}CardCount`])
  }
  const ok = CARD_SIDES.every((side) => detection[`${side}Detected`] && detection[`${side}CardCount`] === 1)
  if (ok && isConfirmed) return { ...detection, ok, reason: null, boundaryConfidence: 'high' }
  const boundaryConfidence = clampRating(
    detectedBounds.boundaryConfidence,
    CONFIDENCE_LEVELS,
    seen.boundaryConfidence,
  )
  return { ...detection, ok, boundaryConfidence }
}

function readAnswer(answer: JsonRecord, cardDetection: CardDetection, options: Options): PregradeAnalysis {
  // Missing photo quality counts as good, whereas missing ratings become "Needs Review": silence
  // is no complaint about the photo, but no praise for the card either.
  const photoQuality = clampRating(answer.photoQuality, PHOTO_QUALITIES, 'Good')
  return {
    centering: clampRating(answer.centering, RATINGS, 'Needs Review'),
    corners: clampRating(answer.corners, RATINGS, 'Needs Review'),
    edges: clampRating(answer.edges, RATINGS, 'Needs Review'),
    surface: clampRating(answer.surface, RATINGS, 'Needs Review'),
    photoQuality,
    overallRisk: clampRating(answer.overallRisk, RISKS, 'Medium Grade Risk'),
    summary: readText(answer.summary, 800) ?? PLAIN_SUMMARY,
    issues: readTexts(answer.issues, 12),
    suggestions: readTexts(answer.suggestions, MAX_SUGGESTIONS),
    annotations: normalizeAnnotations(answer.annotations, cardDetection, options.closeupSides),
    processingWarnings: readTexts(answer.processingWarnings, 6),
    cardDetection,
    centeringGuides: perSide((side) =>
      buildCenteringSide(
        asRecord(answer.centeringGuides)[side],
        cardDetection[`${side}Detected`],
        options.calibrated?.[side] ?? options.refined?.[side] ?? null,
      ),
    ),
    debugGeometry: null,
    needsBetterPhotos: photoQuality === 'Needs Better Photo' || answer.needsBetterPhotos === true,
  }
}

function buildCenteringSide(
  rawAi: unknown,
  isDetected: boolean,
  refined: CenteringGuides | null,
): CenteringSide {
  const ai = normalizeCenteringSide(rawAi)
  // The user's lines win over the AI's, which are still returned in `ai` for comparison.
  const active = refined ?? ai
  // An undetected side discards even the user's lines, so no metrics exist for a card that was not
  // found.
  if (!isDetected || !active) return { ai: null, refined: null, active: null, source: 'none', metrics: null }
  return { ai, refined, active, source: refined ? 'manual' : 'ai', metrics: computeCentering(active) }
}

/** Removes complaints about cropped photos: they were cropped to the card's edges on purpose. */
function withoutCropComplaints(analysis: PregradeAnalysis, answer: JsonRecord): PregradeAnalysis {
  const keep = (texts: string[]) => texts.filter((text) => !isCropRelatedMessage(text))
  // Tests the raw summary, as the one in `analysis` is limited to 800 characters. A complaint in
  // the issues alone does not reset the photo quality.
  const blamesCrop = typeof answer.summary === 'string' && isCropRelatedMessage(answer.summary)
  const photoQuality = blamesCrop ? 'Good' : analysis.photoQuality
  return {
    ...analysis,
    summary: isCropRelatedMessage(analysis.summary) ? PLAIN_SUMMARY : analysis.summary,
    issues: keep(analysis.issues),
    suggestions: keep(analysis.suggestions),
    processingWarnings: keep(analysis.processingWarnings),
    photoQuality,
    needsBetterPhotos: photoQuality === 'Needs Better Photo',
  }
}

/** Resets ratings and findings, which are meaningless unless each photo shows exactly one card. */
function withoutVerdict(analysis: PregradeAnalysis): PregradeAnalysis {
  const { reason } = analysis.cardDetection
  // The order matters: the fields below the spread override it. A reason not yet among the issues
  // replaces them all; one already listed leaves them as they are, so a second pass changes
  // nothing.
  return {
    ...askForBetterPhotos(analysis, PLACEMENT_TIP, /plain background|retake|full card/i),
    centering: 'Needs Review',
    corners: 'Needs Review',
    edges: 'Needs Review',
    surface: 'Needs Review',
    overallRisk: 'Medium Grade Risk',
    annotations: [],
    summary: reason || analysis.summary,
    issues: !reason || analysis.issues.includes(reason) ? analysis.issues : [reason],
  }
}

/** Asks for better photos if the AI only guessed the card's edges. */
export function checkBoundary(analysis: PregradeAnalysis): {
  analysis: PregradeAnalysis
  warnings: string[]
} {
  const { ok, boundaryConfidence } = analysis.cardDetection
  // A failed detection is skipped because `normalizeAnalysis` has already asked for better photos
  // in that case.
  if (!ok || boundaryConfidence !== 'low') return { analysis, warnings: [] }
  return {
    analysis: askForBetterPhotos(analysis, RETAKE_TIP, /retake|plain background|full card|camera straight/i),
    warnings: [LOW_BOUNDARY_WARNING],
  }
}

/**
 * `sameAdvice` must match `tip` itself, as both callers' patterns do, or repeated calls would
 * stack the same tip. The tip goes first so that the limit cuts the last suggestion instead: with
 * eight present, the eighth is lost.
 */
function askForBetterPhotos(analysis: PregradeAnalysis, tip: string, sameAdvice: RegExp): PregradeAnalysis {
  const isAdvised = analysis.suggestions.some((suggestion) => sameAdvice.test(suggestion))
  return {
    ...analysis,
    needsBetterPhotos: true,
    photoQuality: 'Needs Better Photo',
    suggestions: isAdvised ? analysis.suggestions : [tip, ...analysis.suggestions].slice(0, MAX_SUGGESTIONS),
  }
}
