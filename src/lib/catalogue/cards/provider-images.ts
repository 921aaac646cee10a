import type { Json } from '@/lib/backend/database-types'
import { isRecord } from '@/lib/base/own-keys'

export type CardImagePair = { small: string | null; large: string | null }

/**
 * Returns a card's front picture. Scrydex sends a list of sides or a single one, each in up to three sizes.
 */
export function pickFrontImage(images: Json | undefined): CardImagePair {
  const sides = Array.isArray(images) ? images : [images]
  const front = sides.find((side) => isRecord(side) && side.type === 'front') ?? sides[0]
  if (!isRecord(front)) return { small: null, large: null }

  const [small, medium, large] = [front.small, front.medium, front.large].map(readUrl)
  return { small: small ?? medium ?? large ?? null, large: large ?? medium ?? small ?? null }
}

export const readUrl = (url: Json | undefined) => (typeof url === 'string' && url) || null
