import { slugify } from '@/lib/catalogue/cards/slug'
import { gundamEnglishAlias, stripParallelMarker } from './gundam-aliases'
import type { GundamPriceRow } from './gundam-tiles.server'

export const rarityCodeOf = (tile: GundamPriceRow) => tile.rarity_normalized || tile.rarity_section

export const gundamVariantKey = (tile: GundamPriceRow) =>
  `${tile.rarity_section}|${tile.yuyutei_variant_index ?? 1}`

/** Returns the English name if we have one, with Yuyu-tei's Japanese name to show below it. */
export function gundamNames({ card_name_jp, card_code }: GundamPriceRow) {
  const alias = gundamEnglishAlias(card_name_jp)
  return {
    name: alias || stripParallelMarker(card_name_jp ?? '') || card_code,
    japaneseName: alias && card_name_jp,
  }
}

/**
 * Returns the card's name for the heading of its page, or null to use the words of the slug instead. These
 * are easier to read than a Japanese name, unless they are only a part of it: "age" of "ガンダムAGE-1".
 */
export function gundamHeading(tile: GundamPriceRow, words: readonly string[]): string | null {
  const { name, japaneseName } = gundamNames(tile)
  const left = slugify(name).split('-')
  return japaneseName || words.every((word) => left.includes(word)) ? name : null
}

/** Returns the print that represents a card: a plain one with a price, if there is one. */
export function pickPrimary(variants: readonly GundamPriceRow[]): GundamPriceRow | null {
  const priced = variants.filter((tile) => tile.price_jpy !== null)
  return priced.find((tile) => !tile.is_parallel) ?? priced[0] ?? variants[0] ?? null
}
