import type { Json } from '@/lib/backend/database-types'
import { type CardImagePair, pickFrontImage } from '@/lib/catalogue/cards/provider-images'

const LABELS: ReadonlyMap<string, string> = new Map([
  ['normal', 'Normal'],
  ['coldfoil', 'Cold Foil'],
  ['cold_foil', 'Cold Foil'],
  ['enchanted', 'Enchanted'],
  ['rainbow', 'Rainbow'],
  ['promo', 'Promo'],
  ['foil', 'Foil'],
  ['specialfoil', 'Special Foil'],
])

/** coldFoil reads "Cold Foil". */
export function humanizeVariantName(name: string | null | undefined): string | null {
  const trimmed = name?.trim()
  if (!trimmed) return null
  const known = LABELS.get(trimmed.toLowerCase())
  if (known) return known
  return trimmed
    .replace(/[_-]+/g, ' ')
    .replace(/([a-z])([A-Z])/g, '$1 $2')
    .replace(/([A-Z]+)([A-Z][a-z])/g, '$1 $2')
    .split(/\s+/)
    .filter(Boolean)
    .map((word) => word.charAt(0).toUpperCase() + word.slice(1))
    .join(' ')
}

/** The prints of a card, each once. A card without named ones has a single print without a name. */
export function readVariantNames(variants: Json): (string | null)[] {
  const names = listOf(variants).map(nameOf)
  return names.length > 0 ? [...new Set(names)] : [null]
}

/** A print's own pictures where it has some, else those of the card. */
export function pickVariantImages(images: Json, variants: Json, variantName: string | null): CardImagePair {
  const wanted = variantName?.toLowerCase()
  const variant = wanted && listOf(variants).find((entry) => nameOf(entry)?.toLowerCase() === wanted)
  const own = pickFrontImage(variant ? variant.images : null)
  return own.small ? own : pickFrontImage(images)
}

type Variant = { [key: string]: Json | undefined }

function listOf(variants: Json): Variant[] {
  if (!Array.isArray(variants)) return []
  return variants.map((entry) => (typeof entry === 'object' && !Array.isArray(entry) && entry) || {})
}

function nameOf({ name }: Variant): string | null {
  return (typeof name === 'string' && name.trim()) || null
}
