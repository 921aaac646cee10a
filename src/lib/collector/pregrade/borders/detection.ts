/*
 * Turns a raw answer about the card's position and border lines into typed values, whatever its
 * shape. `normalizeBorderDetection` first settles through `normalizeCardDetection` which sides
 * show a card, then reads the lines of those sides only. An unreadable number voids its whole box
 * or set of lines, while one out of range is clamped to 0–1.
 */
import { asRecord } from '@/lib/providers/lenient-readers'
import {
  CONFIDENCE_LEVELS,
  type Confidence,
  clamp01,
  clampRating,
  readNumber,
  readText,
} from '../answer-values'
import { type CardSide, type PerSide, perSide } from '../card-sides'
import { type CardGuides, type CenteringGuides, clampGuides, type Insets, type Space } from './centering'
import type { NormalizedBox, PhotoBox } from './spaces'

export type CardDetection = {
  /** Whether both photos show exactly one card. */
  ok: boolean
  /**
   * Can be true without a box, if the answer itself says so.
   */
  frontDetected: boolean
  backDetected: boolean
  frontBox: PhotoBox | null
  backBox: PhotoBox | null
  /**
   * A whole number, at least 0. If the answer gives no readable count, a box counts as one card.
   */
  frontCardCount: number
  backCardCount: number
  boundaryConfidence: Confidence
  /** Always set if `ok` is false. */
  reason: string | null
}

export type BorderDetection = { cardDetection: CardDetection; centeringGuides: PerSide<CardGuides | null> }

/**
 * A fraction of the width or height; anything smaller is treated as no box.
 */
const SMALLEST_BOX = 0.02

export function normalizeBox<In extends Space>(raw: unknown): NormalizedBox<In> | null {
  const box = asRecord(raw)
  const [x, y, wide, high] = [clamp01(box.x), clamp01(box.y), clamp01(box.w), clamp01(box.h)]
  if (x === null || y === null || wide === null || high === null) return null
  // Cuts off what extends beyond the photo: x 0.75 with a width of 0.5 keeps 0.25.
  const [w, h] = [Math.min(wide, 1 - x), Math.min(high, 1 - y)]
  return w < SMALLEST_BOX || h < SMALLEST_BOX ? null : { x, y, w, h }
}

function normalizeSides(raw: unknown): Insets | null {
  const sides = asRecord(raw)
  const [t, r, b, l] = [clamp01(sides.t), clamp01(sides.r), clamp01(sides.b), clamp01(sides.l)]
  return t === null || r === null || b === null || l === null ? null : { t, r, b, l }
}

export function normalizeCenteringSide<In extends Space>(raw: unknown): CenteringGuides<In> | null {
  const outer = normalizeSides(asRecord(raw).outer)
  const inner = normalizeSides(asRecord(raw).inner)
  // Clamping moves an inner line that lies outside its outer one: with outer 0.05, an inner 0.02
  // becomes 0.051.
  return outer && inner && clampGuides<In>({ outer, inner })
}

type Sighting = { box: PhotoBox | null; count: number; isDetected: boolean }

export function normalizeCardDetection(raw: unknown): CardDetection {
  const answer = asRecord(raw)
  const { front, back } = perSide((side: CardSide): Sighting => {
    const box = normalizeBox<'photo'>(answer[`${side}Box`])
    // An explicit null reads as 0 and doesn't fall back to the box, unlike a missing count.
    const count = Math.max(0, Math.floor(readNumber(answer[`${side}CardCount`]) ?? (box ? 1 : 0)))
    return { box, count, isDetected: answer[`${side}Detected`] === true || (box !== null && count === 1) }
  })
  // Only a literal `true` is accepted, and even that is overruled if a side lacks its single card.
  const ok = answer.ok === true && [front, back].every(({ count, isDetected }) => isDetected && count === 1)
  const reason = readText(answer.reason, 240)
  return {
    ok,
    frontDetected: front.isDetected,
    backDetected: back.isDetected,
    frontBox: front.box,
    backBox: back.box,
    frontCardCount: front.count,
    backCardCount: back.count,
    boundaryConfidence: clampRating(
      answer.boundaryConfidence,
      CONFIDENCE_LEVELS,
      front.box && back.box ? 'medium' : 'low',
    ),
    reason: ok ? reason : reason || explainRefusal([front, back]),
  }
}

function explainRefusal(sides: Sighting[]): string {
  // This has to come first: a side with two cards and no flag also counts as undetected, and would
  // get the wrong advice below.
  if (sides.some(({ count }) => count > 1)) {
    return 'Multiple cards detected. Please upload a photo of one trading card only.'
  }
  if (sides.some(({ isDetected }) => !isDetected)) {
    return 'No trading card detected. Please upload a clear photo of the full card.'
  }
  // Remains for sides that are all detected, when a count is 0 or the answer's `ok` wasn't `true`.
  return 'Card edges are unclear. Retake on a plain background with the full card visible.'
}

export function normalizeBorderDetection(raw: unknown): BorderDetection {
  const answer = asRecord(raw)
  const cardDetection = normalizeCardDetection(answer.cardDetection)
  // Depends on the flag, not on the box, so a side can have lines while its box is null.
  const centeringGuides = perSide((side) =>
    cardDetection[`${side}Detected`]
      ? normalizeCenteringSide<'card'>(asRecord(answer.centeringGuides)[side])
      : null,
  )
  return { cardDetection, centeringGuides }
}
