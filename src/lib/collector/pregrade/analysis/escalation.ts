import { CATEGORIES, type OverallRisk, type PregradeAnalysis, type Rating, type Ratings } from './analysis'
import type { PregradeAnnotation } from './annotations'
import { isPlausiblyPlaced } from './scan-zones'
import { adjustWhitening, isCredibleWhitening } from './whitening'

/**
 * Damage that the AI's text mentions. The patterns also match negations and parts of words, such as "no
 * dents" and "evident": they are over-cautious on purpose.
 */
const MENTIONS: [category: keyof Ratings, words: RegExp, rating: Rating][] = [
  ['corners', /corner (wear|ding|soft|fray|damage|chip)/, 'Concern'],
  ['edges', /edge (wear|chip|rough|damage|nick)/, 'Concern'],
  [
    'surface',
    /scratch|dent|pressure mark|impression|dimple|print line|holo damage|stain|crease|bend|tear|peel|chip/,
    'Concern',
  ],
  [
    'centering',
    /off[- ]?cent|miscut|uneven border|favors (the )?(left|right|top|bottom)|centering (is )?(off|poor|uneven)/,
    'Needs Review',
  ],
]

const HYPE: [phrase: RegExp, sober: string][] = [
  [/\bpsa\s*10\s*candidate\b/gi, 'manual inspection recommended'],
  [/\bgem\s*mint\b/gi, 'possible grading concerns'],
  [/\bstrong candidate\b/gi, 'manual inspection recommended'],
  [/\bguaranteed?\b/gi, 'suggest'],
]

/** Corrects ratings, risk and wording that are more favourable than the AI's own findings allow. */
export function escalate(analysis: PregradeAnalysis): PregradeAnalysis {
  const annotations = analysis.annotations.filter(isPlausiblyPlaced)
  // Checked before the adjustment, which raises some findings' confidence: that must not make them credible.
  const whitening = annotations.filter(isCredibleWhitening)
  const rated = {
    ...analysis,
    annotations: annotations.map(adjustWhitening),
    ...rateWhitening(analysis, whitening),
  }

  const corpus = [analysis.summary, ...analysis.issues].join(' ').toLowerCase()
  for (const [category, words, rating] of MENTIONS) {
    if (rated[category] === 'Good' && words.test(corpus)) rated[category] = rating
  }

  const isFlawless =
    rated.photoQuality === 'Good' && CATEGORIES.every((category) => rated[category] === 'Good')
  if (isFlawless) return rated
  return {
    ...rated,
    overallRisk: riskOfFlawed(rated),
    summary: HYPE.reduce((summary, [phrase, sober]) => summary.replace(phrase, sober), rated.summary),
  }
}

/** Returns the ratings that credible whitening lowers. At least one rating is then not "Good". */
function rateWhitening({ edges }: Ratings, whitening: PregradeAnnotation[]): Partial<Ratings> {
  if (whitening.length === 0) return {}
  const regions = whitening.map(({ region }) => region.toLowerCase())
  const isOnCorner = regions.some((region) => region.includes('corner'))
  const isOnEdge = regions.some((region) => /edge|border/.test(region) && !region.includes('corner'))
  return {
    ...(isOnCorner && { corners: 'Concern' }),
    ...((isOnEdge || (!isOnCorner && edges === 'Good')) && { edges: 'Concern' }),
  }
}

function riskOfFlawed(analysis: PregradeAnalysis): OverallRisk {
  const concerns = CATEGORIES.filter((category) => analysis[category] === 'Concern').length
  return concerns >= 2 || analysis.overallRisk === 'High Grade Risk' ? 'High Grade Risk' : 'Medium Grade Risk'
}
