import type { z } from 'zod'
import type { Caller } from '@/lib/backend/caller'
import { readAll } from '@/lib/backend/read-all'
import { groupBy } from '@/lib/base/group-by'
import type { AddMultiHoldingInput, UpdateMultiHoldingInput } from './holding-schema'
import type { ReferenceSource } from './holding-terms'
import { changesAnything, toChangedColumns } from './holdings.server'
import { type MultiHolding, toMultiHolding, toMultiPortfolio } from './multi-holding'
import { findSourceAnomaly } from './reference-choice'
import { readPokemonPrices } from './reference-prices.server'

/** Returns the columns for a price, its source and its time, which must always be saved together. */
export function rawPriceColumns(price: number | null, source?: ReferenceSource | null) {
  return {
    reference_price_php: price,
    reference_price_source: price === null ? null : (source ?? 'manual'),
    reference_price_captured_at: price === null ? null : new Date().toISOString(),
  }
}

export function slabPriceColumns(price: number | null, source?: ReferenceSource | null) {
  const columns = rawPriceColumns(price, source)
  return {
    graded_reference_price_php: columns.reference_price_php,
    graded_reference_price_source: columns.reference_price_source,
    graded_reference_price_captured_at: columns.reference_price_captured_at,
  }
}

export async function storeMultiHolding(
  holding: z.output<typeof AddMultiHoldingInput>,
  { supabase, userId }: Caller,
) {
  const slabColumns = {
    condition: 'NM',
    grading_company: holding.gradingCompany,
    grade: holding.grade,
    grade_designation: holding.gradeDesignation,
    cert_number: holding.certNumber,
    ...slabPriceColumns(holding.gradedReferencePricePhp ?? null, holding.gradedReferencePriceSource),
  }
  const row = {
    id: holding.id,
    user_id: userId,
    game: holding.game,
    card_code: holding.cardCode,
    card_name: holding.cardName,
    set_code: holding.setCode,
    card_number: holding.cardNumber,
    rarity: holding.rarity,
    language: holding.language,
    image_url: holding.imageUrl,
    variant_key: holding.variantKey,
    quantity: holding.quantity,
    condition: holding.condition,
    cost_basis_php: holding.costBasisPhp,
    acquired_at: holding.acquiredAt || null,
    notes: holding.notes || null,
    item_type: holding.itemType,
    ...rawPriceColumns(holding.referencePricePhp ?? null, holding.referencePriceSource),
    ...(holding.itemType === 'graded' && slabColumns),
  }
  const { data } = await supabase.from('portfolio_holdings').insert(row).select('id').single().throwOnError()
  return { ok: true, id: data.id }
}

export async function changeMultiHolding(
  change: z.output<typeof UpdateMultiHoldingInput>,
  { supabase }: Caller,
) {
  const { referencePricePhp: rawPrice, gradedReferencePricePhp: slabPrice } = change
  const columns = {
    ...toChangedColumns(change),
    ...(rawPrice !== undefined && rawPriceColumns(rawPrice)),
    ...(slabPrice !== undefined && slabPriceColumns(slabPrice)),
  }
  if (changesAnything(columns)) {
    await supabase.from('portfolio_holdings').update(columns).eq('id', change.id).throwOnError()
  }
  return { ok: true }
}

export async function deleteMultiHolding(id: string, { supabase }: Caller) {
  await supabase.from('portfolio_holdings').delete().eq('id', id).throwOnError()
  return { ok: true }
}

/** Returns the holdings newest first. */
export async function readMultiHoldings({ supabase, userId }: Caller) {
  const rows = await readAll(() =>
    supabase
      .from('portfolio_holdings')
      .select('*')
      .eq('user_id', userId)
      .order('created_at', { ascending: false })
      .order('id'),
  )
  return rows.map(toMultiHolding)
}

export async function readMultiPortfolio(caller: Caller) {
  const holdings = await readMultiHoldings(caller)
  await flagSourceAnomalies(holdings).catch((error: unknown) =>
    console.error('[portfolio] slab ladder check failed', error),
  )
  return toMultiPortfolio(holdings)
}

async function flagSourceAnomalies(holdings: MultiHolding[]) {
  const slabs = holdings.filter(
    ({ game, itemType, referencePriceSource }) =>
      game === 'pokemon' && itemType === 'graded' && referencePriceSource === 'external',
  )
  const prices = await readPokemonPrices(slabs.map((slab) => slab.cardCode))
  const pricesByCard = groupBy(prices, (price) => price.scrydex_card_id)
  for (const slab of slabs) {
    const { gradingCompany, grade, cardCode } = slab
    if (!gradingCompany || !grade) continue
    slab.sourceAnomaly = findSourceAnomaly(pricesByCard.get(cardCode) ?? [], {
      ...slab,
      gradingCompany,
      grade,
    })
  }
}
