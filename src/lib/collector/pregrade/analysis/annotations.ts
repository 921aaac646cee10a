/*
 * Turns the raw findings of an answer into checked `PregradeAnnotation` records. The list is cut
 * first, then entries are read one by one, findings on undetected sides are dropped and the rest
 * is cut again. Unknown values fall back to the cautious choice, and whether a finding comes from
 * a close-up decides if its box survives.
 */
import { asRecords, type JsonRecord } from '@/lib/providers/lenient-readers'
import { CONFIDENCE_LEVELS, type Confidence, clampRating, readText } from '../answer-values'
import { type CardDetection, normalizeBox } from '../borders/detection'
import type { CardBox } from '../borders/spaces'
import type { CardSide, PerSide } from '../card-sides'

export const ANNOTATION_TYPES = [
  'whitening',
  'scratch',
  'dent',
  'pressure_mark',
  'edge_wear',
  'corner_wear',
  'tear',
  'bend',
  'crease',
  'surface',
  'print_line',
  'centering',
  'other',
] as const

/** One finding on the card. */
export type PregradeAnnotation = {
  side: CardSide
  type: (typeof ANNOTATION_TYPES)[number]
  /** Where the finding is on the card, in words. May be empty. */
  region: string
  label: string
  detail: string
  confidence: Confidence
  /** Always null if the finding is doubtful or comes from a close-up. */
  box: CardBox | null
  source: 'fullcard' | 'closeup'
}

/**
 * Counts raw entries, before any are discarded: seven invalid ones at the start leave room for one
 * finding.
 */
const EXAMINED = 8
const KEPT = 6

export const namesTheRim = (text: string) => /corner|edge|border/i.test(text)

export function normalizeAnnotations(
  raw: unknown,
  detection: CardDetection,
  closeupSides: PerSide<boolean> = { front: false, back: false },
): PregradeAnnotation[] {
  if (!Array.isArray(raw)) return []
  return asRecords(raw.slice(0, EXAMINED))
    .flatMap((entry) => readAnnotation(entry, closeupSides) ?? [])
    .filter(({ side }) => detection[`${side}Detected`])
    .slice(0, KEPT)
}

function readAnnotation(entry: JsonRecord, closeupSides: PerSide<boolean>): PregradeAnnotation | null {
  // Anything but exactly "back" counts as the front, including a missing side.
  const side = entry.side === 'back' ? 'back' : 'front'
  const type = clampRating(entry.type, ANNOTATION_TYPES, 'other')
  const confidence = clampRating(entry.confidence, CONFIDENCE_LEVELS, 'low')
  const region = readText(entry.region, 120) ?? ''
  const detail = readText(entry.detail, 400) ?? ''
  // Without a usable label the type supplies one, so `pressure_mark` reads "pressure mark".
  const label = readText(entry.label, 60) ?? type.replaceAll('_', ' ')
  if (!region && !detail && !label) return null

  const box = normalizeBox<'card'>(entry.box)
  // Used when the answer gives no valid source. A real box speaks for the full card, since `box`
  // is in card space.
  const seemsCloseup = closeupSides[side] && !box && namesTheRim(`${region} ${detail}`)
  const source = clampRating(entry.source, ['closeup', 'fullcard'], seemsCloseup ? 'closeup' : 'fullcard')
  return {
    side,
    type,
    region,
    label: label || 'Possible issue',
    detail: detail || region,
    confidence,
    box: confidence === 'low' || source === 'closeup' ? null : box,
    source,
  }
}
