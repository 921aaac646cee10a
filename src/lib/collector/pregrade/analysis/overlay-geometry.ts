/*
 * Gathers, for each side of the card, the boxes, border lines and scan zones behind a result.
 * `buildDebugGeometry` prefers the calibrated lines it is given and otherwise derives them from
 * the refined ones; where both exist, it also measures how far they differ. `logGuideDrift` takes
 * that geometry and picks the log level by this difference.
 */
import type { Confidence } from '../answer-values'
import { type CardGuides, EDGES, type Insets, type PhotoGuides } from '../borders/centering'
import { boxInside, type CardBox, guidesToCalibratedSpace, type PhotoBox } from '../borders/spaces'
import { type PerSide, perSide } from '../card-sides'
import type { PregradeAnnotation } from './annotations'
import { CORNER_ZONES, DEFECT_ZONES, EDGE_ZONES, type ScanZone } from './scan-zones'

/**
 * The lines that the user has confirmed and, as `detectedBounds`, the card's outline that results from them.
 */
export type ConfirmedBorders = {
  refined?: Partial<PerSide<PhotoGuides | null>>
  /** The confirmed lines, relative to the cropped photos. */
  calibrated?: Partial<PerSide<CardGuides | null>>
  /**
   * A side needs its box here to get any geometry, even if its lines are confirmed.
   */
  detectedBounds?: { frontBox?: PhotoBox | null; backBox?: PhotoBox | null; boundaryConfidence?: Confidence }
}

export type GuideDelta = {
  outerMax: number
  innerMax: number
  max: number
  tolerance: number
  /**
   * The comparison is strict: a `max` equal to `tolerance` still passes.
   */
  exceedsTolerance: boolean
}

/** Positions of the card, its lines and its markers in the result. */
export type DebugGeometrySide = {
  /**
   * 'confirmed' as soon as the side has refined or calibrated lines.
   */
  authority: 'confirmed' | 'ai'
  cropBox: PhotoBox
  innerBox: CardBox | null
  confirmedGuides: PhotoGuides | null
  normalizedGuides: CardGuides | null
  /**
   * Holds the same object as `normalizedGuides`.
   */
  renderedOverlayGuides: CardGuides | null
  /**
   * How far the lines that the page sent for the cropped photo differ from those that the server calculates.
   */
  guideDelta: GuideDelta | null
  edgeZones: ScanZone[]
  cornerZones: ScanZone[]
  defectScanZones: ScanZone[]
  markerSourceBoxes: { type: PregradeAnnotation['type']; confidence: Confidence; box: CardBox }[]
}

export type DebugGeometry = PerSide<DebugGeometrySide | null>

/**
 * A fraction of the card's width or height: inner lines at 0.067 and 0.068 still agree, at 0.067
 * and 0.069 they don't.
 */
const IMMUTABLE_GUIDE_TOLERANCE = 0.0015

export function buildDebugGeometry(
  annotations: PregradeAnnotation[],
  borders: ConfirmedBorders,
): DebugGeometry | null {
  const geometry = perSide((side): DebugGeometrySide | null => {
    const cropBox = borders.detectedBounds?.[`${side}Box`]
    if (!cropBox) return null
    const confirmed = borders.refined?.[side] ?? null
    // Null without refined lines, or if these leave almost nothing of the card.
    const rebased = guidesToCalibratedSpace(confirmed)
    // If the calibrated lines are absent, both names refer to the same lines and the delta is 0.
    const guides = borders.calibrated?.[side] ?? rebased
    return {
      authority: confirmed || guides ? 'confirmed' : 'ai',
      cropBox,
      innerBox: guides && printedFrame(guides),
      confirmedGuides: confirmed,
      normalizedGuides: guides,
      renderedOverlayGuides: guides,
      guideDelta: guides && rebased && measureGuideDelta(guides, rebased),
      edgeZones: EDGE_ZONES,
      cornerZones: CORNER_ZONES,
      defectScanZones: DEFECT_ZONES,
      markerSourceBoxes: annotations
        .filter((annotation) => annotation.side === side)
        .flatMap(({ type, confidence, box }) => (box ? [{ type, confidence, box }] : [])),
    }
  })
  // `geometry` itself is an object even if both sides are null, so callers get null in that case.
  return geometry.front || geometry.back ? geometry : null
}

function printedFrame({ inner }: CardGuides): CardBox {
  const { x, y, w, h } = boxInside(inner)
  // Opposite inner lines may cross: 0.6 from the left and 0.6 from the right give a width of -0.2,
  // which becomes 0.01.
  return { x, y, w: Math.max(0.01, w), h: Math.max(0.01, h) }
}

/**
 * Takes the worst edge rather than an average, so that one displaced line can't hide behind three
 * matching ones.
 */
const guideSideDelta = (a: Insets, b: Insets) => Math.max(...EDGES.map((edge) => Math.abs(a[edge] - b[edge])))

function measureGuideDelta(authoritative: CardGuides, candidate: CardGuides): GuideDelta {
  const outerMax = guideSideDelta(authoritative.outer, candidate.outer)
  const innerMax = guideSideDelta(authoritative.inner, candidate.inner)
  const max = Math.max(outerMax, innerMax)
  const tolerance = IMMUTABLE_GUIDE_TOLERANCE
  return { outerMax, innerMax, max, tolerance, exceedsTolerance: max > tolerance }
}

/** Logs a warning if the result shows the confirmed lines in a different position, which must not happen. */
export function logGuideDrift(geometry: DebugGeometry) {
  const sides = perSide((side) => {
    if (!geometry[side]) return null
    const { confirmedGuides, normalizedGuides, renderedOverlayGuides, guideDelta } = geometry[side]
    return { confirmedGuides, normalizedGuides, renderedOverlayGuides, delta: guideDelta }
  })
  // One side beyond the tolerance is enough, and the entry then shows both.
  if (sides.front?.delta?.exceedsTolerance || sides.back?.delta?.exceedsTolerance) {
    console.warn('[pregrade] immutable_geometry_drift', sides)
  } else {
    console.info('[pregrade] immutable_geometry_verified', sides)
  }
}
