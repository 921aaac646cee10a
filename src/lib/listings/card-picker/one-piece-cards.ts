/*
 * Searches One Piece cards and offers each match together with its other prints in the shop. Two
 * requests run in turn, because the tiles, which carry the shop's prices and pictures, are
 * requested by the codes that the first one found. `listPrints` then picks the card's own tile, if
 * it can be told, and names the others after their section and index.
 */
import type { Tables } from '@/lib/backend/database-types'
import { supabase } from '@/lib/backend/supabase'
import { resolveCardImage } from '@/lib/catalogue/cards/card-images'
import type { PickedCard } from './picked-card'

type Card = Pick<
  Tables<'dozad_cards'>,
  'code' | 'name' | 'set_code' | 'rarity' | 'image_url' | 'holvane_image_url'
>
type Tile = Pick<
  Tables<'op_yuyutei_prices'>,
  'card_id' | 'price_jpy' | 'yuyutei_variant_index' | 'rarity_section' | 'yuyutei_image_url'
>

export async function findOnePieceCards(text: string, signal: AbortSignal): Promise<PickedCard[]> {
  const { data: cards } = await supabase
    .rpc('search_one_piece_cards', { _text: text })
    .select('code, name, set_code, rarity, image_url, holvane_image_url')
    .eq('approved', true)
    .limit(12)
    .abortSignal(signal)
    .throwOnError()
  if (cards.length === 0) return []

  // If the tiles can't be read, the cards are offered without them.
  const { data: tiles } = await supabase
    .rpc('one_piece_tiles', { _codes: cards.map(({ code }) => code) })
    .select('card_id, price_jpy, yuyutei_variant_index, rarity_section, yuyutei_image_url')
    .order('yuyutei_variant_index')
    .order('rarity_section')
    .abortSignal(signal)
  // Only the tile's id is put in upper case, so the match relies on card codes that are already in
  // upper case.
  return cards.flatMap((card) =>
    listPrints(
      card,
      (tiles ?? []).filter(({ card_id }) => card_id.toUpperCase() === card.code),
    ),
  )
}

const PARALLEL = 'P-'
const isParallel = ({ rarity_section }: Tile) => rarity_section.toUpperCase().startsWith(PARALLEL)
/**
 * Section and index are both needed, as SR|1 and SR|2 are different prints. The section keeps its
 * parallel prefix.
 */
const keyOf = (tile: Tile) => `${tile.rarity_section}|${tile.yuyutei_variant_index}`

/** Lists the card itself first, then the shop's other prints of it. `tiles` are sorted by their index. */
export function listPrints(card: Card, tiles: readonly Tile[]): PickedCard[] {
  // This must be an object from `tiles`, not a copy, because the filter below excludes it by
  // identity.
  const own = findOwnTile(card, tiles)
  const image = resolveCardImage(card)
  const shared = { name: card.name, set_code: card.set_code, language: 'japanese' }
  return [
    {
      ...shared,
      code: card.code,
      rarity: card.rarity,
      image_url: image,
      variantKey: own && keyOf(own),
      preview_jpy: own?.price_jpy,
      is_parallel: false,
    },
    ...tiles
      .filter((tile) => tile !== own && tile.rarity_section)
      .map((tile) => ({
        ...shared,
        ...namePrint(card.code, tile),
        image_url: tile.yuyutei_image_url ?? image,
        variantKey: keyOf(tile),
        preview_jpy: tile.price_jpy,
        is_parallel: isParallel(tile),
      })),
  ]
}

/**
 * Returns the plain card's tile. Returns `undefined` if several tiles could be it, because their prices
 * differ too much.
 */
function findOwnTile({ rarity }: Card, tiles: readonly Tile[]): Tile | undefined {
  const plain = tiles.filter((tile) => !isParallel(tile))
  const firsts = plain.filter((tile) => tile.yuyutei_variant_index === 1)
  // A first print of the card's rarity wins, whatever its case. Otherwise a lone plain tile is
  // taken if its index is 1 and it isn't SP or TR: an SR card gets R|1 if that is the only plain
  // tile, but nothing if UC|1 is there too.
  return (
    firsts.find((tile) => tile.rarity_section.toUpperCase() === rarity?.toUpperCase()) ??
    (plain.length === 1 ? firsts.find((tile) => !/^(SP|TR)$/i.test(tile.rarity_section)) : undefined)
  )
}

/**
 * For OP09-093, the tile P-SR with index 2 gets the code OP09-093_SR_2 and the rarity "SR ·
 * Parallel #2". The code doesn't say that it is parallel, so it identifies a print only together
 * with `variantKey`.
 */
function namePrint(cardCode: string, tile: Tile): Pick<PickedCard, 'code' | 'rarity'> {
  const index = tile.yuyutei_variant_index
  const rarity = isParallel(tile) ? tile.rarity_section.slice(PARALLEL.length) : tile.rarity_section
  const place = index > 1 ? ` #${index}` : ''
  return {
    code: `${cardCode}_${rarity}${index > 1 ? `_${index}` : ''}`,
    rarity: isParallel(tile) ? `${rarity} · Parallel${place}` : `${rarity}${place}`,
  }
}
