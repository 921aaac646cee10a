import { flagAnomalies, tierLabel } from '@/lib/catalogue/cards/grade-ladder'
import { pickPrimaryPokemonPrice } from '@/lib/catalogue/pokemon/pokemon-primary-price'
import { normVariantKey } from '@/lib/catalogue/pokemon/pokemon-variants'

// Chooses which of a card's saved provider prices applies to a holding.

export type PokemonPriceRow = {
  price_type: string
  company: string
  grade: string
  is_perfect: boolean
  is_signed: boolean
  is_error: boolean
  variant: string
  condition: string
  currency: string
  market_price: number | null
  low_price: number | null
}

export type Slab = {
  gradingCompany: string
  grade: string
  gradeDesignation?: string | null
  variantKey?: string | null
}

export type SourcePrice = { amount: number; isYen: boolean }

export type SlabMiss = 'no_card' | 'no_company' | 'no_grade' | 'no_designation' | 'no_price'

const upper = (text: string) => text.trim().toUpperCase()
const currencyOf = (row: PokemonPriceRow) => upper(row.currency) || 'USD'

const PERFECT_DESIGNATIONS = new Map([
  ['BGS', ['black label', 'pristine']],
  ['CGC', ['pristine']],
  ['PSA', ['pristine']],
])

export function designationIsPerfect(company: string, designation: string | null | undefined): boolean {
  return PERFECT_DESIGNATIONS.get(upper(company))?.includes(designation?.trim().toLowerCase() ?? '') ?? false
}

const isUnmarked = (row: PokemonPriceRow) => !row.is_signed && !row.is_error
const isRaw = (row: PokemonPriceRow) => !row.grade && !row.company && !row.is_perfect && isUnmarked(row)

/**
 * Returns the prices of the holding's print or, if that is unknown, of the card's primary print. If there are
 * none, only prices that don't name a print can stand in: a first edition may cost twenty times as much as an
 * unlimited card.
 */
function keepOwnPrint<Row extends PokemonPriceRow>(
  rows: readonly Row[],
  card: readonly PokemonPriceRow[],
  variantKey?: string | null,
): Row[] {
  // Some cards have only slab prices, which then determine the primary print.
  const primary = pickPrimaryPokemonPrice(card.filter(isRaw)) ?? pickPrimaryPokemonPrice(rows)
  const own = normVariantKey(variantKey || primary?.variant)
  const named = rows.filter((row) => normVariantKey(row.variant) === own)
  return named.length > 0 ? named : rows.filter((row) => !own || !normVariantKey(row.variant))
}

export function chooseRawPokemonPrice(
  rows: readonly PokemonPriceRow[],
  variantKey?: string | null,
): SourcePrice | null {
  const raw = rows.filter((row) => isRaw(row) && ['USD', 'JPY'].includes(currencyOf(row)))
  const price = pickPrimaryPokemonPrice(keepOwnPrint(raw, raw, variantKey))
  return price?.market_price ? { amount: price.market_price, isYen: currencyOf(price) === 'JPY' } : null
}

export function chooseSlabPrice(
  rows: readonly PokemonPriceRow[],
  slab: Slab,
): SourcePrice | { miss: SlabMiss } {
  const isPerfect = designationIsPerfect(slab.gradingCompany, slab.gradeDesignation)
  const amountOf = (row: PokemonPriceRow) => row.market_price ?? row.low_price
  const sieves: [SlabMiss, (row: PokemonPriceRow) => boolean][] = [
    ['no_card', () => true],
    ['no_company', (row) => upper(row.company) === upper(slab.gradingCompany)],
    ['no_grade', (row) => row.grade.trim() === slab.grade.trim()],
    ['no_designation', (row) => row.is_perfect === isPerfect && isUnmarked(row)],
  ]
  let left = [...rows]
  for (const [miss, passes] of sieves) {
    left = left.filter(passes)
    if (left.length === 0) return { miss }
  }
  left = keepOwnPrint(left, rows, slab.variantKey)
  for (const currency of ['USD', 'JPY']) {
    const [amount] = left.flatMap((row) => (currencyOf(row) === currency ? (amountOf(row) ?? []) : []))
    if (amount !== undefined) return { amount, isYen: currency === 'JPY' }
  }
  return { miss: 'no_price' }
}

/** Returns the lower grade that the source prices above this slab, if there is one. */
export function findSourceAnomaly(rows: readonly PokemonPriceRow[], slab: Slab) {
  const company = upper(slab.gradingCompany)
  const designation = slab.gradeDesignation?.toLowerCase() ?? ''
  // The grade ladder has no perfect tier for PSA.
  const isPerfect =
    company !== 'PSA' && (PERFECT_DESIGNATIONS.get(company) ?? []).some((name) => designation.includes(name))
  const graded = rows.filter((row) => row.price_type === 'graded')
  const slabs = flagAnomalies(graded).filter(
    (row) =>
      upper(row.company) === company &&
      row.grade.trim() === slab.grade.trim() &&
      row.is_perfect === isPerfect,
  )
  const anomaly = keepOwnPrint(slabs, rows, slab.variantKey)[0]?.anomaly
  return anomaly ? { beatenBy: `${company} ${tierLabel(company, anomaly.beatenByTier)}` } : null
}

type GundamTile = { rarity_section: string; rarity_normalized: string | null; yuyutei_variant_index: number }

/**
 * Returns nothing if the holding's print is unclear: the prints of one card can differ a hundredfold in
 * price.
 */
export function chooseGundamTile<Tile extends GundamTile>(
  tiles: readonly Tile[],
  { rarity, variantKey }: { rarity?: string | null; variantKey?: string | null },
): Tile | undefined {
  if (!variantKey && !rarity) return tiles.length === 1 ? tiles[0] : undefined
  const [section, indexText] = variantKey ? variantKey.split('|') : [rarity]
  const index = indexText ? Number(indexText) : Number.NaN
  return tiles.find(
    (tile) =>
      (tile.rarity_section === section || tile.rarity_normalized === section) &&
      (Number.isNaN(index) || tile.yuyutei_variant_index === index),
  )
}
