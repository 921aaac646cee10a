/*
 * Turns the provider's data on One Piece printings into labels, set membership and an order of
 * sets. `classifyVariantOwnership` finds a variant's node in the card's JSON, reads its set codes
 * in upper case, and compares them with the code of the current set; the result also carries the
 * codes it read and a reason. `compareOpEnSets` sorts by the key from `opEnSetPriority`, then
 * breaks ties by release date and code. The functions keep no state, so they can be called in any
 * order.
 */
import type { Json } from '@/lib/backend/database-types'
import {
  findVariantNode,
  labelPrinting,
  type PrintingRules,
  readTexts,
} from '@/lib/catalogue/card-database/printings'

export const OP_EN_PRINTINGS: PrintingRules = {
  labels: new Map([
    ['altart', 'Alt Art'],
    ['foil', 'Foil'],
    ['fullart', 'Full Art'],
    ['jollyrogerfoil', 'Jolly Roger Foil'],
    ['mangaaltart', 'Manga Alt Art'],
    ['nontexturedmangaaltart', 'Non-Textured Manga Alt Art'],
    ['premiumaltart', 'Premium Alt Art'],
    ['premiumreprint', 'Premium Reprint'],
    ['redaltart', 'Red Alt Art'],
    ['redmangaaltart', 'Red Manga Alt Art'],
    ['reprint', 'Reprint'],
    ['specialaltart', 'Special Alt Art'],
    ['starterdeck', 'Starter Deck'],
    ['texturedfoil', 'Textured Foil'],
    ['threecaptainsaltart', 'Three Captains Alt Art'],
    ['treasurerare', 'Treasure Rare'],
    ['wantedposter', 'Wanted Poster'],
    // The provider's misspelling.
    ['wantedposted', 'Wanted Poster'],
  ]),
  secondDefault: 'foil',
}

export const humanizeVariantName = (name: string | null | undefined) => labelPrinting(name, OP_EN_PRINTINGS)

type Variant = {
  expansionId: string | null
  expansionCode: string | null
  cardPrintings: Json | undefined
  variantName: string | null
  variantsJson: Json | undefined
}

export type OpEnVariantOwnership = {
  include: boolean
  reason:
    | 'no_current_set_code'
    | `${'variant' | 'card'}_printings_${'match' | 'cross_expansion'}`
    | 'route_expansion_fallback'
  variant_printings: string[]
  card_printings: string[]
}

/**
 * Decides whether a variant belongs to the set, since the provider also lists reprints under the card's first
 * set. The variant's own `printings` take precedence over those of its card.
 */
export function classifyVariantOwnership(variant: Variant): OpEnVariantOwnership {
  const setCode = (variant.expansionCode ?? variant.expansionId ?? '').trim().toUpperCase()
  const card_printings = readCodes(variant.cardPrintings)
  if (!setCode)
    return { include: false, reason: 'no_current_set_code', variant_printings: [], card_printings }

  // A variant without a matching node, or whose node lists no printings, gives an empty list here,
  // which hands the decision to the card's own list.
  const variant_printings = readCodes(findVariantNode(variant.variantsJson, variant.variantName)?.printings)
  const seen = { variant_printings, card_printings }
  const [source, codes] =
    variant_printings.length > 0
      ? (['variant', variant_printings] as const)
      : (['card', card_printings] as const)
  // With no codes at either level nothing contradicts the set under which the variant was listed,
  // so it is kept.
  if (codes.length === 0) return { include: true, reason: 'route_expansion_fallback', ...seen }
  // One list decides alone. For set OP05, variant codes [OP01] and card codes [OP05] give
  // `variant_printings_cross_expansion` and false, although the card's list has OP05.
  const include = codes.includes(setCode)
  return { include, reason: `${source}_printings_${include ? 'match' : 'cross_expansion'}`, ...seen }
}

/**
 * Anything but an array gives an empty list, so callers need to test only the length.
 */
const readCodes = (codes: Json | undefined) =>
  (Array.isArray(codes) && readTexts(codes)?.map((code) => code.toUpperCase())) || []

const SET_GROUPS = ['OP', 'EB', 'ST', 'PRB']

/**
 * Returns a set's sort key. The groups in `SET_GROUPS` come first, each from its highest number down, then
 * promos, then all others.
 */
export function opEnSetPriority(code: string): [group: number, numberKey: number, code: string] {
  const key = code.trim().toUpperCase()
  // The number is negated so that an ascending sort puts the newest first: OP13 gives [1, -13,
  // 'OP13'], ahead of OP12 with -12. A code with a hyphen doesn't match, so "P-001" goes on to the
  // promo test and gets group 5.
  const [, letters = '', digits] = /^([A-Z]+)(\d+)$/.exec(key) ?? []
  if (SET_GROUPS.includes(letters)) return [SET_GROUPS.indexOf(letters) + 1, -Number(digits), key]
  return [/^P($|[-\d])/.test(key) ? 5 : 6, 0, key]
}

type OrderedSet = { expansion_id: string; code: string | null; release_date: string | null }

export function compareOpEnSets(a: OrderedSet, b: OrderedSet): number {
  const [groupA, numberA, keyA] = opEnSetPriority(a.code || a.expansion_id)
  const [groupB, numberB, keyB] = opEnSetPriority(b.code || b.expansion_id)
  // Promos and other sets all have number 0, so the date decides among them, newest first. A
  // missing date counts as '' and comes last.
  return (
    groupA - groupB ||
    numberA - numberB ||
    (b.release_date ?? '').localeCompare(a.release_date ?? '') ||
    keyA.localeCompare(keyB)
  )
}
