/*
 * Scores whitening annotations by position and wording, and downgrades those that score too low.
 * `isCredibleWhitening` adds up the box checks and the signals from `whiteningTextSignals`;
 * `adjustWhitening` uses its verdict to lower, keep or raise the confidence. Close-up findings
 * skip the score.
 */
import { namesTheRim, type PregradeAnnotation } from './annotations'
import { isInScanZone, isLikelyInterior, isNearEdgeBox, touchesOuterEdge } from './scan-zones'

// Glare, holo shine and light print all look like whitening, so the AI's findings of it are checked here.

export const DOUBTFUL_WHITENING_LABEL = 'Possible whitening — manual review recommended'

const CREDIBLE_SCORE = 3

/** Searches for plain substrings: "text" also matches "texture". */
function whiteningTextSignals({ region, label, detail }: PregradeAnnotation) {
  const text = `${region} ${label} ${detail}`.toLowerCase()
  return {
    edgeOrigin: /edge|corner|border|rim|outer|frame/.test(text),
    interiorPrint:
      /logo|typography|text|letter|artwork|illustration|background|holo|foil|reflection|glare|highlight|gradient|symbol|energy/.test(
        text,
      ),
    abrasion: /chip|flak|fray|abrad|paper|fiber|coat|paint|break|rough|nick|wear|exposed|loss/.test(text),
    reflectionLike: /reflection|glare|foil|holo|shine|specular|highlight/.test(text),
  }
}

export function isCredibleWhitening(annotation: PregradeAnnotation): boolean {
  const { type, source, confidence, box } = annotation
  if (type !== 'whitening') return false
  if (source === 'closeup') return confidence !== 'low'
  if (!box || !isInScanZone(box)) return false

  const { edgeOrigin, interiorPrint, abrasion, reflectionLike } = whiteningTextSignals(annotation)
  const [touches, isNear] = [touchesOuterEdge(box), isNearEdgeBox(box)]
  // The terms add up: a box that touches the outer edge is also near it and gets 6 points.
  const terms: [applies: boolean, points: number][] = [
    [touches, 4],
    [isNear, 2],
    [edgeOrigin, 2],
    [abrasion, 2],
    [isLikelyInterior(box), -3],
    [interiorPrint, -2],
    [reflectionLike, -2],
  ]
  // Every box that gets this far overlaps a scan zone. With 6 points for touching the edge, it has
  // 8, so "holo reflection" (-4) still leaves a credible 4.
  const pointsForZone = 2
  const score = terms.reduce((sum, [applies, points]) => (applies ? sum + points : sum), pointsForZone)
  // Words of abrasion alone reach 4 points, so the second condition demands a link to the edge as
  // well.
  return score >= CREDIBLE_SCORE && (touches || isNear || edgeOrigin)
}

/** Turns doubtful whitening into a hint for manual review, and raises the confidence of clear cases. */
export function adjustWhitening(annotation: PregradeAnnotation): PregradeAnnotation {
  const { type, source, confidence, region, label, box } = annotation
  if (type !== 'whitening') return annotation
  if (source === 'closeup') {
    // `isCredibleWhitening` rejects close-ups of low confidence, so this raise makes the finding
    // pass there.
    return confidence === 'low' && namesTheRim(region) ? { ...annotation, confidence: 'medium' } : annotation
  }
  if (!box || !isCredibleWhitening(annotation)) {
    // The replacement label contains "possible" itself, so a second pass leaves it unchanged.
    const isHedged = /possible|manual review|likely printed/i.test(label)
    return { ...annotation, confidence: 'low', box: null, label: isHedged ? label : DOUBTFUL_WHITENING_LABEL }
  }
  const isCertain =
    whiteningTextSignals(annotation).abrasion && (touchesOuterEdge(box) || /corner/i.test(region))
  return isCertain ? { ...annotation, confidence: 'high' } : annotation
}
