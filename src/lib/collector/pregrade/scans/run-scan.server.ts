import type { Caller } from '@/lib/backend/caller'
import { isDuplicate } from '@/lib/backend/is-duplicate'
import { requestAnalysis } from '../ai/ai-requests.server'
import { closeupSidesFromInput, listCloseups } from '../ai/messages'
import type { PregradeAnalysis } from '../analysis/analysis'
import { checkBoundary, normalizeAnalysis } from '../analysis/normalize-analysis'
import { type CenteringGuides, clampGuides, type Space } from '../borders/centering'
import { guidesToCalibratedSpace } from '../borders/spaces'
import { CARD_SIDES, type PerSide, perSide } from '../card-sides'
import type { AnalyzeInput } from '../pregrade-schema'
import type { PregradeUsage } from './allowance'
import { countOneMore, readUsage, withReservedScan } from './allowance.server'
import { recordCorrections } from './calibration.server'
import { readScan } from './history.server'

export type ScanOutcome = {
  analysis: PregradeAnalysis
  usage: PregradeUsage
  scanConsumed: boolean
  /** Whether this is the result of an earlier attempt, whose response was lost. */
  isEarlier?: boolean
}

/**
 * Runs a scan. It uses up a free scan unless the result asks for better photos. Admins' scans are always
 * saved, and never use one up.
 */
export async function runScan(input: AnalyzeInput, caller: Caller): Promise<ScanOutcome> {
  const earlier = await findEarlierTry(input, caller)
  if (earlier) return earlier
  const usage = await readUsage(caller)
  const isStaff = usage.unlimited
  return withReservedScan(caller, async (callId) => {
    const analysis = await analyze(input)
    logAnalysis(analysis, input)

    const scanConsumed = !isStaff && !analysis.needsBetterPhotos
    if (isStaff || scanConsumed) await storeScan(analysis, input, { keepsPhotos: isStaff, callId }, caller)
    return { analysis, usage: scanConsumed ? countOneMore(usage) : usage, scanConsumed }
  })
}

async function findEarlierTry({ id }: AnalyzeInput, caller: Caller): Promise<ScanOutcome | null> {
  const analysis = id && (await readScan(id, caller))?.analysis
  if (!analysis) return null
  const usage = await readUsage(caller)
  return { analysis, usage, scanConsumed: !usage.unlimited, isEarlier: true }
}

function clampSides<In extends Space>(sides?: Partial<PerSide<CenteringGuides<In> | null>>) {
  return perSide((side) => (sides?.[side] ? clampGuides(sides[side]) : null))
}

async function analyze(input: AnalyzeInput): Promise<PregradeAnalysis> {
  const answer = await requestAnalysis(input)
  const { boundaryConfidence, ...boxes } = input.detectedCardBounds ?? {}
  const refined = clampSides<'photo'>(input.confirmedGuides)
  const sent = clampSides<'card'>(input.calibratedGuides)
  const { analysis, warnings } = checkBoundary(
    normalizeAnalysis(answer.raw, {
      refined,
      calibrated: perSide((side) => sent[side] ?? guidesToCalibratedSpace(refined[side])),
      // Low confidence makes a scan free, so only the AI's own value may be low, not the request's.
      detectedBounds: boundaryConfidence === 'low' ? boxes : { ...boxes, boundaryConfidence },
      closeupSides: closeupSidesFromInput(input),
    }),
  )
  const processingWarnings = [...new Set([...analysis.processingWarnings, ...answer.warnings, ...warnings])]
  return { ...analysis, processingWarnings }
}

/** Saves a scan. The database sets its owner, month and type. */
async function storeScan(
  analysis: PregradeAnalysis,
  input: AnalyzeInput,
  { keepsPhotos, callId }: { keepsPhotos: boolean; callId: string },
  caller: Caller,
) {
  const now = new Date().toISOString()
  const confirmed = clampSides<'photo'>(input.confirmedGuides)
  const { overallRisk, centering, corners, edges, surface, photoQuality } = analysis
  const calibration = {
    frontFullDataUrl: input.frontDataUrl,
    backFullDataUrl: input.backDataUrl,
    advanced: input.advanced ?? null,
    capturedAt: now,
  }
  const metadata = {
    tier: input.tier,
    overallRisk,
    centering,
    corners,
    edges,
    surface,
    photoQuality,
    issueCount: analysis.issues.length,
    advancedPhotos: listCloseups(input).length,
    thumbnail: input.thumbDataUrl ?? null,
    analysis,
    centeringRefinements: confirmed,
    centeringRefinedAt: confirmed.front || confirmed.back ? now : null,
    ...(keepsPhotos && { calibration }),
  }
  const { data: scan, error } = await caller.supabase
    .from('pregrade_scans')
    .insert({ id: input.id, metadata, call_id: callId })
    .select('id')
    .single()
  // The first attempt was still running when this one began, or its scan was deleted afterwards.
  if (isDuplicate(error))
    throw new Error('This scan is already in your history. Choose the photos again for a new one.')
  if (error) throw new Error(error.message)

  const proposed = clampSides<'photo'>(input.aiGuides)
  const corrections = CARD_SIDES.flatMap((side) =>
    confirmed[side] ? [{ side, aiGuides: proposed[side], userGuides: confirmed[side] }] : [],
  )
  await recordCorrections(scan.id, corrections, caller)
}

function logAnalysis(
  { annotations, cardDetection, processingWarnings }: PregradeAnalysis,
  input: AnalyzeInput,
) {
  const whitening = annotations.filter(({ type }) => type === 'whitening')
  console.info('[pregrade] annotation_source_breakdown', {
    closeupSidesProvided: closeupSidesFromInput(input),
    total: annotations.length,
    whiteningFromCloseup: whitening.filter(({ source }) => source === 'closeup').length,
    whiteningFromFullCard: whitening.filter(({ source }) => source === 'fullcard').length,
    annotations: annotations.map(({ side, type, source, confidence, region, box }) => ({
      side,
      type,
      source,
      confidence,
      region,
      hasBox: box !== null,
    })),
  })
  const { ok, boundaryConfidence, frontBox, backBox, frontCardCount, backCardCount } = cardDetection
  console.info('[pregrade] boundary_detection', {
    ok,
    boundaryConfidence,
    frontBox,
    backBox,
    frontCardCount,
    backCardCount,
    advancedInputCount: listCloseups(input).length,
  })
  if (processingWarnings.length > 0)
    console.warn('[pregrade] processing_warnings', { warnings: processingWarnings })
}
