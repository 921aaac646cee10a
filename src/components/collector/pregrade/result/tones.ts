import { CircleAlertIcon, CircleCheckIcon, TriangleAlertIcon } from 'lucide-react'
import type { OverallRisk, PhotoQuality, Rating } from '@/lib/collector/pregrade/analysis/analysis'
import type { Confidence } from '@/lib/collector/pregrade/answer-values'

export function ratingTone(rating: Rating | PhotoQuality) {
  if (rating === 'Good') return { tone: 'good', text: 'text-good', Icon: CircleCheckIcon } as const
  if (rating === 'Concern') return { tone: 'bad', text: 'text-bad', Icon: CircleAlertIcon } as const
  return { tone: 'warn', text: 'text-warn', Icon: TriangleAlertIcon } as const
}

const CONFIDENCE_TONES = {
  high: {
    tone: 'bad',
    label: 'High confidence',
    colour: 'border-bad',
    line: 'border-solid',
    badge: 'bg-bad text-on-bad',
  },
  medium: {
    tone: 'warn',
    label: 'Possible issue',
    colour: 'border-warn',
    line: 'border-dashed',
    badge: 'bg-warn text-black',
  },
  low: {
    tone: 'info',
    label: 'Concern area',
    colour: 'border-info',
    line: 'border-dotted',
    badge: 'bg-info text-black',
  },
} as const

export const confidenceTone = (confidence: Confidence) => CONFIDENCE_TONES[confidence]

/** The headline of each result. None of them promises a grade. */
const HEADLINES = {
  'Low Grade Risk': {
    tone: 'good',
    label: 'No major visible flaws',
    sub: 'Nothing in these photos stands out as a grading risk.',
  },
  'Medium Grade Risk': {
    tone: 'warn',
    label: 'Needs closer inspection',
    sub: 'Look the card over by hand before you pay for grading.',
  },
  'High Grade Risk': {
    tone: 'bad',
    label: 'High visible grading risk',
    sub: 'These photos point to concerns that are likely to lower a grade.',
  },
} as const

export const riskHeadline = (risk: OverallRisk) => HEADLINES[risk]
