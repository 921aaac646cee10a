import type { z } from 'zod'
import type { Caller } from '@/lib/backend/caller'
import { readAll } from '@/lib/backend/read-all'
import { resolveCardImage } from '@/lib/catalogue/cards/card-images'
import { readJpyToPhp } from '@/lib/catalogue/exchange-rates/exchange-rates.server'
import type { PricePoint } from '@/lib/catalogue/price-pages/price-trend'
import { variantKey } from '@/lib/discovery/price-alerts/alert-rule'
import { countAlerts } from '@/lib/discovery/price-alerts/own-alerts.server'
import { gradeLiquidity, valueVariant } from './variant-market'
import { readCatalogue, readHistories, readLiquidity } from './variant-market.server'
import type { AddWatchInput } from './watch-schema'

export type WatchList = Awaited<ReturnType<typeof readWatchList>>
export type WatchEntry = WatchList['watches'][number]

export async function storeWatch(watch: z.output<typeof AddWatchInput>, { supabase, userId }: Caller) {
  const { cardCode, raritySection, variantIndex } = watch
  const key = raritySection && variantIndex ? `${cardCode}-${raritySection}-${variantIndex}` : cardCode
  const row = {
    user_id: userId,
    card_key: key.toLowerCase(),
    set_code: null,
    card_number: cardCode.toUpperCase(),
    name: watch.name ?? cardCode,
    rarity_section: raritySection ?? null,
    variant_index: variantIndex ?? null,
    alert_above_php: watch.alertAbovePhp ?? null,
    alert_below_php: watch.alertBelowPhp ?? null,
  }
  await supabase.from('card_watches').upsert(row, { onConflict: 'user_id,card_key' }).throwOnError()
  return { ok: true }
}

export async function deleteWatch(id: string, { supabase }: Caller) {
  await supabase.from('card_watches').delete().eq('id', id).throwOnError()
  return { ok: true }
}

/** Newest first. A watch without a rarity section is of a whole card, and has no price. */
export async function readWatchList({ supabase }: Caller, now: number) {
  const rows = await readAll(() =>
    supabase.from('card_watches').select('*').order('created_at', { ascending: false }).order('id'),
  )
  const pricedCodes = listCodes(rows.filter((row) => row.rarity_section))
  const [rate, { cards, tiles }, histories, liquidity, alertCounts] = await Promise.all([
    readJpyToPhp(),
    readCatalogue(pricedCodes),
    readHistories(pricedCodes),
    readLiquidity(listCodes(rows), now),
    countAlerts(supabase).catch((error: unknown): Record<string, number> => {
      console.error('[portfolio] alerts lookup failed', error)
      return {}
    }),
  ])

  const watches = rows.map((row) => {
    const cardCode = row.card_number?.toUpperCase() ?? ''
    const index = row.variant_index ?? 1
    const key = variantKey(cardCode, row.rarity_section ?? '', index)
    const tile = row.rarity_section ? tiles.get(key) : undefined
    return {
      id: row.id,
      cardCode,
      name: row.name || cardCode,
      raritySection: row.rarity_section,
      variantIndex: row.rarity_section ? index : null,
      imageUrl: tile?.yuyutei_image_url || resolveCardImage(cards.get(cardCode)),
      ...describePrice(tile?.price_jpy ?? null, histories.get(key) ?? [], rate, now),
      ...(liquidity.get(cardCode) ?? gradeLiquidity(0, 0)),
      alertAbovePhp: row.alert_above_php,
      alertBelowPhp: row.alert_below_php,
      activeAlertCount: alertCounts[key] ?? 0,
    }
  })
  return { rate, watches }
}

const listCodes = (rows: { card_number: string | null }[]) => [
  ...new Set(rows.flatMap((row) => row.card_number?.toUpperCase() || [])),
]

function describePrice(tilePrice: number | null, history: PricePoint[], rate: number, now: number) {
  const { currentJpy, ath, atl, moves, belowAth, intel } = valueVariant(tilePrice, history, now)
  return {
    currentJpy,
    currentPhp: currentJpy === null ? null : currentJpy * rate,
    athJpy: ath?.price ?? null,
    atlJpy: atl?.price ?? null,
    positionVsAth: belowAth,
    pct24h: moves.h24,
    pct7d: moves.d7,
    pct30d: moves.d30,
    intel,
  }
}
