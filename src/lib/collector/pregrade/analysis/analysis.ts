/*
 * Fixes the vocabulary and shape of a scan result. The `as const` tuples feed the union types and
 * also serve as the runtime lists that answers are checked against, so changing a tuple changes
 * both.
 */
import type { CenteringGuides, CenteringMetrics } from '../borders/centering'
import type { CardDetection } from '../borders/detection'
import type { PerSide } from '../card-sides'
import type { PregradeAnnotation } from './annotations'
import type { DebugGeometry } from './overlay-geometry'

export const CATEGORIES = ['centering', 'corners', 'edges', 'surface'] as const
export const RATINGS = ['Good', 'Needs Review', 'Concern'] as const
export const PHOTO_QUALITIES = ['Good', 'Needs Better Photo'] as const
export const RISKS = ['Low Grade Risk', 'Medium Grade Risk', 'High Grade Risk'] as const

export type Rating = (typeof RATINGS)[number]
export type Ratings = Record<(typeof CATEGORIES)[number], Rating>
export type PhotoQuality = (typeof PHOTO_QUALITIES)[number]
export type OverallRisk = (typeof RISKS)[number]

/**
 * Applies when suggestions are read and again after a tip is put in front, where an eighth
 * suggestion drops off the end.
 */
export const MAX_SUGGESTIONS = 8

export type CenteringSide = {
  ai: CenteringGuides | null
  /** The lines that the user confirmed, in card space if they could be converted to it. */
  refined: CenteringGuides | null
  /**
   * `refined` if present, otherwise `ai`; `metrics` is computed from it. Null on an undetected
   * side, even if the user confirmed lines there.
   */
  active: CenteringGuides | null
  source: 'manual' | 'ai' | 'none'
  metrics: CenteringMetrics | null
}

/** The result of a scan, as returned by `normalizeAnalysis`. */
export type PregradeAnalysis = Ratings & {
  photoQuality: PhotoQuality
  overallRisk: OverallRisk
  summary: string
  issues: string[]
  suggestions: string[]
  annotations: PregradeAnnotation[]
  processingWarnings: string[]
  cardDetection: CardDetection
  centeringGuides: PerSide<CenteringSide>
  debugGeometry: DebugGeometry | null
  needsBetterPhotos: boolean
}
