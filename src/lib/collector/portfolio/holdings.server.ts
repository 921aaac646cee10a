import type { z } from 'zod'
import type { Caller } from '@/lib/backend/caller'
import { readAll } from '@/lib/backend/read-all'
import { readJpyToPhp } from '@/lib/catalogue/exchange-rates/exchange-rates.server'
import type { AddHoldingInput, UpdateHoldingInput } from './holding-schema'
import { summarize } from './summary'
import { readCatalogue, readHistories, readLiquidity } from './variant-market.server'

type HoldingChange = z.output<typeof UpdateHoldingInput>

export async function storeHolding(holding: z.output<typeof AddHoldingInput>, { supabase, userId }: Caller) {
  const row = {
    id: holding.id,
    user_id: userId,
    card_code: holding.cardCode.toUpperCase(),
    rarity_section: holding.raritySection.toUpperCase(),
    variant_index: holding.variantIndex,
    quantity: holding.quantity,
    condition: holding.condition,
    cost_basis_php: holding.costBasisPhp ?? null,
    acquired_at: holding.acquiredAt || null,
    notes: holding.notes || null,
  }
  const { data } = await supabase
    .from('op_portfolio_holdings')
    .insert(row)
    .select('id')
    .single()
    .throwOnError()
  return { ok: true, id: data.id }
}

/**
 * Returns the changed columns that both tables of holdings have. Undefined ones are not sent to the backend.
 */
export const toChangedColumns = (change: HoldingChange) => ({
  quantity: change.quantity ?? undefined,
  condition: change.condition ?? undefined,
  cost_basis_php: change.costBasisPhp,
  acquired_at: change.acquiredAt === '' ? null : change.acquiredAt,
  notes: change.notes,
})

export const changesAnything = (columns: object) =>
  Object.values(columns).some((value) => value !== undefined)

export async function changeHolding(change: HoldingChange, { supabase }: Caller) {
  const columns = toChangedColumns(change)
  if (changesAnything(columns)) {
    await supabase.from('op_portfolio_holdings').update(columns).eq('id', change.id).throwOnError()
  }
  return { ok: true }
}

export async function deleteHolding(id: string, { supabase }: Caller) {
  await supabase.from('op_portfolio_holdings').delete().eq('id', id).throwOnError()
  return { ok: true }
}

/** Returns the rows newest first. */
export const readHoldingRows = ({ supabase, userId }: Caller) =>
  readAll(() =>
    supabase
      .from('op_portfolio_holdings')
      .select('*')
      .eq('user_id', userId)
      .order('created_at', { ascending: false })
      .order('id'),
  )

export const listCardCodes = (rows: readonly { card_code: string }[]) => [
  ...new Set(rows.map((row) => row.card_code)),
]

export async function readSummary(caller: Caller, now: number) {
  const [rate, rows] = await Promise.all([readJpyToPhp(), readHoldingRows(caller)])
  const codes = listCardCodes(rows)
  const [catalogue, histories, liquidity] = await Promise.all([
    readCatalogue(codes),
    readHistories(codes),
    readLiquidity(codes, now),
  ])
  return summarize(rows, { rate, catalogue, histories, liquidity }, now)
}
