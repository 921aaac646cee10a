import {
  type CardGuides,
  clampGuides,
  clampPct,
  type Edge,
  type Insets,
  isTopOrBottom,
  type PhotoGuides,
  perEdge,
  type Space,
} from './centering'

// Converts between the three spaces: the whole photo, the card in it, and the screen.

/** A rectangle in fractions, from its top-left corner. */
export type NormalizedBox<In extends Space = Space> = {
  x: number
  y: number
  w: number
  h: number
  /** Never set: it lets the compiler tell the spaces apart. */
  space?: In
}
export type PhotoBox = NormalizedBox<'photo'>
export type CardBox = NormalizedBox<'card'>

/** A point on the screen, in pixels. */
export type ScreenPoint = { x: number; y: number }
export type ScreenSize = { width: number; height: number }

const SMALLEST_CARD = 0.01

export const boxInside = ({ t, r, b, l }: Insets) => ({ x: l, y: t, w: 1 - l - r, h: 1 - t - b })

const extentAcross = (box: NormalizedBox, edge: Edge) => (isTopOrBottom(edge) ? box.h : box.w)

/** Returns the card's box from its outer lines; null if they leave almost nothing of it. */
export function computeConfirmedCardBounds(guides: PhotoGuides | null): PhotoBox | null {
  if (!guides) return null
  const { x, y, w, h } = boxInside(guides.outer)
  if (w <= SMALLEST_CARD || h <= SMALLEST_CARD) return null
  return { x: clampPct(x), y: clampPct(y), w: clampPct(w), h: clampPct(h) }
}

/** Converts lines in the whole photo to lines in the photo that is cropped to the outer ones. */
export function guidesToCalibratedSpace(guides: PhotoGuides | null): CardGuides | null {
  const card = computeConfirmedCardBounds(guides)
  if (!guides || !card) return null
  return clampGuides({
    outer: perEdge(() => 0),
    inner: perEdge((edge) => clampPct((guides.inner[edge] - guides.outer[edge]) / extentAcross(card, edge))),
  })
}

/**
 * Converts the AI's lines, which are relative to the box in which it found the card. Without a box, the card
 * is assumed to fill its photo.
 */
export function guidesToPhotoSpace(guides: CardGuides | null, found: PhotoBox | null): PhotoGuides | null {
  if (!guides) return null
  const card = found ?? { x: 0, y: 0, w: 1, h: 1 }
  const margin = { t: card.y, r: 1 - card.x - card.w, b: 1 - card.y - card.h, l: card.x }
  const place = (insets: Insets) => perEdge((edge) => margin[edge] + insets[edge] * extentAcross(card, edge))
  return clampGuides({ outer: place(guides.outer), inner: place(guides.inner) })
}

export const boxToPhotoSpace = (box: CardBox, card: PhotoBox): PhotoBox => ({
  x: card.x + box.x * card.w,
  y: card.y + box.y * card.h,
  w: box.w * card.w,
  h: box.h * card.h,
})

/**
 * Returns how far inward an edge moves when the pointer travels over a photo rendered at the size `drawn`.
 */
export function travelToPhotoSpace(edge: Edge, travel: ScreenPoint, drawn: ScreenSize): number {
  const share = isTopOrBottom(edge) ? travel.y / drawn.height : travel.x / drawn.width
  return edge === 't' || edge === 'l' ? share : -share
}

export const percent = (fraction: number) => `${fraction * 100}%`

/** Returns the style that puts an element over this box, inside an element that covers the box's space. */
export const boxToScreen = ({ x, y, w, h }: NormalizedBox) => ({
  left: percent(x),
  top: percent(y),
  width: percent(Math.max(0, w)),
  height: percent(Math.max(0, h)),
})
