import { clamp } from '@/lib/base/clamp'
/** What a fraction refers to: the whole photo, or the card in it. `spaces.ts` converts between them. */
export type Space = 'photo' | 'card'

export const EDGES = ['t', 'r', 'b', 'l'] as const
export type Edge = (typeof EDGES)[number]

/** Fractions of the height (t, b) or the width (l, r), each measured inward from its own edge. */
export type Insets = Record<Edge, number>

export type CenteringGuides<In extends Space = Space> = {
  /** The physical edge of the card. */
  outer: Insets
  /** Where the printed frame begins. */
  inner: Insets
  /** Never set: it lets the compiler tell the spaces apart. */
  space?: In
}
export type PhotoGuides = CenteringGuides<'photo'>
export type CardGuides = CenteringGuides<'card'>

export type CenteringMetrics = {
  lr: { left: number; right: number }
  tb: { top: number; bottom: number }
  /** The thinner border divided by the wider one, on the worse axis; 1 is perfectly centred. */
  ratio: number
  confidence: number
  risk: 'low' | 'medium' | 'high'
}

const OPPOSITE = { t: 'b', r: 'l', b: 't', l: 'r' } as const
const THINNEST_BORDER = 0.001
const GAP_TO_OPPOSITE_EDGE = 0.05

export const clampPct = (value: number) => clamp(value, 0, 1)

export const perEdge = (measure: (edge: Edge) => number): Insets => ({
  t: measure('t'),
  r: measure('r'),
  b: measure('b'),
  l: measure('l'),
})

export const isTopOrBottom = (edge: Edge) => edge === 't' || edge === 'b'

export const defaultGuides = (): PhotoGuides => ({ outer: perEdge(() => 0.005), inner: perEdge(() => 0.06) })

/** Keeps every inner line inside its own outer line and away from the opposite one. */
export function clampGuides<In extends Space>(guides: CenteringGuides<In>): CenteringGuides<In> {
  const outer = perEdge((edge) => clampPct(guides.outer[edge]))
  const inner = perEdge((edge) =>
    clamp(
      guides.inner[edge],
      outer[edge] + THINNEST_BORDER,
      1 - (outer[OPPOSITE[edge]] + GAP_TO_OPPOSITE_EDGE),
    ),
  )
  return { outer, inner }
}

export function computeCentering(guides: CenteringGuides): CenteringMetrics {
  const { outer, inner } = clampGuides(guides)
  const { t, r, b, l } = perEdge((edge) => Math.max(0.0001, inner[edge] - outer[edge]))
  const left = Math.round((100 * l) / (l + r))
  const top = Math.round((100 * t) / (t + b))
  const ratio = Math.min(Math.min(l, r) / Math.max(l, r), Math.min(t, b) / Math.max(t, b))
  const thinnest = Math.min(t, r, b, l)
  return {
    lr: { left, right: 100 - left },
    tb: { top, bottom: 100 - top },
    ratio,
    confidence: clampPct(0.85 * ratio + 0.15 * Math.min(1, 25 * thinnest)),
    risk: ratio < 0.67 ? 'high' : ratio < 0.82 ? 'medium' : 'low',
  }
}
