import { clamp } from '@/lib/base/clamp'
import { boxToPhotoSpace, type CardBox, type PhotoBox } from '../borders/spaces'
import type { PregradeAnalysis } from './analysis'
import type { PregradeAnnotation } from './annotations'

// Prepares findings for the result page.

/**
 * A finding with its number, which counts across both sides and is the same on the photos and in the list.
 */
export type Finding = PregradeAnnotation & { number: number }

export const numberFindings = (annotations: PregradeAnnotation[]): Finding[] =>
  annotations.map((annotation, at) => ({ ...annotation, number: at + 1 }))

/**
 * Returns the issues that no finding covers. Each finding covers at most one issue that repeats its detail.
 */
export function listUnmarkedIssues(annotations: PregradeAnnotation[], issues: string[]): string[] {
  const plain = (text: string) => text.trim().toLowerCase()
  return annotations.reduce((left, { detail }) => {
    const at = left.findIndex((issue) => plain(issue) !== '' && plain(issue) === plain(detail))
    return left.filter((_, place) => place !== at)
  }, issues)
}

/** Returns the part of the card that a region's name describes, for a finding without a box. */
export function regionFallbackBox(region: string): CardBox {
  const across = /left/i.test(region) ? 'left' : /right/i.test(region) ? 'right' : null
  const down = /top|upper/i.test(region) ? 'top' : /bottom|lower/i.test(region) ? 'bottom' : null
  if (/corner/i.test(region) || (across && down)) {
    const x = across ? { left: 0.02, right: 0.66 }[across] : 0.34
    const y = down ? { top: 0.02, bottom: 0.7 }[down] : 0.36
    return { x, y, w: 0.32, h: 0.28 }
  }
  const { depth, far } = /edge/i.test(region) ? { depth: 0.18, far: 0.8 } : { depth: 0.35, far: 0.63 }
  if (across) return { x: across === 'left' ? 0.02 : far, y: 0.1, w: depth, h: 0.8 }
  if (down) return { x: 0.1, y: down === 'top' ? 0.02 : far, w: 0.8, h: depth }
  return { x: 0.25, y: 0.25, w: 0.5, h: 0.5 }
}

export const areaOf = ({ box, region }: PregradeAnnotation) => box ?? regionFallbackBox(region)

/** Returns the centre of the enlarged view, as a point in the photo, and its scale. */
export function zoomOnto(annotation: PregradeAnnotation, card: PhotoBox) {
  const { x, y, w, h } = boxToPhotoSpace(areaOf(annotation), card)
  return { x: x + w / 2, y: y + h / 2, scale: clamp(1 / Math.max(w, h), 2, 6) }
}

export function listNextSteps({ suggestions, needsBetterPhotos, overallRisk }: PregradeAnalysis): string[] {
  if (suggestions.length > 0) return suggestions
  if (needsBetterPhotos) {
    return [
      'Retake photos under bright, even lighting.',
      'Avoid glare — try angled light or a diffuser.',
      'Make sure the entire card is in frame and in focus.',
    ]
  }
  if (overallRisk === 'High Grade Risk') {
    return [
      'Check edge whitening manually under good lighting.',
      'Consider a human pre-screen before submitting for grading.',
    ]
  }
  return ['Upload advanced corner closeups for a deeper read.']
}
