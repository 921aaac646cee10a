/*
 * Keeps the list of cards that a member watches, in the table card_watches. Reading starts from
 * the member's rows, derives the distinct card codes, fetches the market data for all of them side
 * by side, and then joins it in memory by card code or variant key. The join makes no further
 * requests, so the number of reads doesn't grow with each watch. Prices are worked out by
 * valueVariant, as for holdings.
 */
import type { z } from 'zod'
import type { Caller } from '@/lib/backend/caller'
import type { Tables } from '@/lib/backend/database-types'
import { readAll } from '@/lib/backend/read-all'
import { readCardCode } from '@/lib/catalogue/cards/card-code'
import { resolveCardImage } from '@/lib/catalogue/cards/card-images'
import { containsCardWords } from '@/lib/catalogue/cards/card-search'
import { isCodeOfTwoGames } from '@/lib/catalogue/cards/slug-card'
import { readJpyToPhp } from '@/lib/catalogue/exchange-rates/exchange-rates.server'
import { findBaseTile } from '@/lib/catalogue/market-reference/one-piece-choice'
import type { PricePoint } from '@/lib/catalogue/price-pages/price-trend'
import { variantKey } from '@/lib/discovery/price-alerts/alert-rule'
import { countAlerts } from '@/lib/discovery/price-alerts/own-alerts.server'
import { type Catalogue, type CatalogueCard, gradeLiquidity, valueVariant } from './variant-market'
import { readCatalogue, readHistories, readLiquidity } from './variant-market.server'
import type { AddWatchInput } from './watch-schema'

/**
 * Both types follow from what readWatchList returns, so a changed field there reaches their users
 * by itself.
 */
export type WatchList = Awaited<ReturnType<typeof readWatchList>>
export type WatchEntry = WatchList['watches'][number]

/**
 * Adding a card that is already watched overwrites its row. Omitted alert limits are written as
 * null, so they clear limits that were saved before.
 */
export async function storeWatch(watch: z.output<typeof AddWatchInput>, { supabase, userId }: Caller) {
  const { cardCode, raritySection, variantIndex } = watch
  // Section SR and index 2 of OP01-001 give "op01-001-sr-2"; without both, the key is "op01-001".
  // Lower case keeps two spellings from becoming two watches.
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

/**
 * An id that matches no row isn't an error, so deleting twice also returns ok.
 */
export async function deleteWatch(id: string, { supabase }: Caller) {
  await supabase.from('card_watches').delete().eq('id', id).throwOnError()
  return { ok: true }
}

/**
 * Returns the watches newest first. A watch without a rarity section is for the whole card, and shows the
 * price of the card's ordinary print.
 */
export async function readWatchList({ supabase }: Caller, now: number) {
  // The second sort key gives watches with the same creation time a fixed order.
  const rows = await readAll(() =>
    supabase.from('card_watches').select('*').order('created_at', { ascending: false }).order('id'),
  )
  // Cards watched in several prints are requested once. The filter drops the empty code of a watch
  // that names no card.
  const codes = [...new Set(rows.map(codeOf))].filter(Boolean)
  // A failed rate, catalogue or history read fails the whole list, whereas missing liquidity or
  // alert counts don't.
  const [rate, { cards, tiles }, histories, liquidity, alertCounts] = await Promise.all([
    readJpyToPhp(),
    readCatalogue(codes),
    readHistories(codes),
    readLiquidity(codes, now),
    countAlerts(supabase).catch((error: unknown): Record<string, number> => {
      console.error('[portfolio] alerts lookup failed', error)
      return {}
    }),
  ])

  const watches = rows.map((row) => {
    const cardCode = codeOf(row)
    const card = cards.get(cardCode)
    // A saved section without an index means index 1.
    const print = row.rarity_section
      ? { section: row.rarity_section, index: row.variant_index ?? 1 }
      : findOrdinaryPrint(row, card, tiles)
    // Without a print there is no tile price and no history to value.
    const key = print ? variantKey(cardCode, print.section, print.index) : ''
    const tile = tiles.get(key)
    // A whole-card watch prefers the catalogue's name once its print is found, reports no section
    // or index, and counts no alerts. A card without liquidity data gets a score of 0, which is
    // "low".
    return {
      id: row.id,
      cardCode,
      name: (!row.rarity_section && print && card?.name) || row.name || cardCode,
      raritySection: row.rarity_section,
      variantIndex: row.rarity_section ? (row.variant_index ?? 1) : null,
      imageUrl: tile?.yuyutei_image_url || resolveCardImage(card),
      ...describePrice(tile?.price_jpy ?? null, histories.get(key) ?? [], rate, now),
      ...(liquidity.get(cardCode) ?? gradeLiquidity(0, 0)),
      alertAbovePhp: row.alert_above_php,
      alertBelowPhp: row.alert_below_php,
      activeAlertCount: row.rarity_section ? (alertCounts[key] ?? 0) : 0,
    }
  })
  return { rate, watches }
}

type Watch = Pick<Tables<'card_watches'>, 'card_id' | 'card_number' | 'name'>

/**
 * Returns a watch's card code. `card_id` takes precedence, since card hubs save a `card_number` that doesn't
 * identify a card on its own. Ids of other games, such as sv10-182, aren't card codes and are ignored.
 */
const codeOf = ({ card_id, card_number }: Watch) =>
  card_id && readCardCode(card_id) === card_id ? card_id : (card_number?.toUpperCase() ?? '')

/**
 * Returns null if the card is unknown, belongs to the other game or has no base tile. The entry is
 * then listed without a price.
 */
function findOrdinaryPrint({ name }: Watch, card: CatalogueCard | undefined, tiles: Catalogue['tiles']) {
  // Gundam has an ST01-001 too: only the name tells which game's card is watched.
  const isOther = card && isCodeOfTwoGames(card) && !containsCardWords([name], card.name)
  if (!card || isOther) return null
  // The map holds the tiles of all watched cards, so it is narrowed to this card first.
  const ofCard = [...tiles.values()].filter(({ card_id }) => card_id === card.code)
  const tile = findBaseTile(ofCard, card.rarity)
  return tile ? { section: tile.rarity_section, index: tile.yuyutei_variant_index } : null
}

/**
 * An unknown price stays null in pesos too, since 0 would look like a real value. At a rate of
 * 0.4, 1200 yen become 480 pesos; against a high of 1500 yen, positionVsAth is 20. The high and
 * low stay in yen.
 */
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
