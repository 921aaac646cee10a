/*
 * Searches Gundam, Riftbound and Lorcana cards through server functions and maps each provider's
 * fields to the picker's shared type. The three searches are independent and take no print
 * language, so the caller's choice has no effect on them. Errors are passed on to the caller, and
 * `joinParts` keeps missing values out of the joined texts.
 */
import { searchGundamCards } from '@/lib/gundam-public.functions'
import { searchLorcanaCards } from '@/lib/lorcana-public.functions'
import { searchRiftboundCards } from '@/lib/riftbound-public.functions'
import type { PickedCard } from './picked-card'

/**
 * The key is built from the section as the shop has it, not from the normalized rarity that is
 * shown. It has the same format as the keys of One Piece prints.
 */
export async function findGundamCards(query: string, signal: AbortSignal): Promise<PickedCard[]> {
  const { cards } = await searchGundamCards({ data: { query, limit: 60 }, signal })
  return cards.map((tile) => ({
    code: tile.card_code,
    name: tile.card_name_jp || tile.card_code,
    set_code: tile.set_code,
    set_name: tile.set_code,
    number: tile.card_code,
    rarity: joinParts([tile.rarity_normalized || tile.rarity_section, tile.is_parallel && 'Parallel'], ' · '),
    image_url: tile.yuyutei_image_url,
    language: 'japanese',
    variantKey: `${tile.rarity_section}|${tile.yuyutei_variant_index}`,
    preview_jpy: tile.price_jpy,
    is_parallel: tile.is_parallel,
  }))
}

export async function findRiftboundCards(query: string, signal: AbortSignal): Promise<PickedCard[]> {
  const { cards } = await searchRiftboundCards({ data: { query, limit: 16 }, signal })
  // `||` also replaces empty strings, so a card without a name shows its id. A missing language
  // stays missing, and one that doesn't start with "jap" counts as English.
  return cards.map((card) => ({
    code: card.scrydex_id,
    scrydex_id: card.scrydex_id,
    name: card.name || card.scrydex_id,
    set_code: card.expansion_code,
    set_name: card.expansion_name,
    number: card.printed_number || card.number,
    printed_number: card.printed_number,
    rarity: card.rarity,
    image_url: card.image_large,
    thumbnail_url: card.image_small,
    language: card.language && (/^jap/i.test(card.language) ? 'japanese' : 'english'),
    domain: joinParts(card.domain, ' / '),
    type: card.type,
  }))
}

/**
 * Adds the variant to the code, as in TFC-7__coldFoil, because the variants of a card share one
 * id. `cardHubHref` splits the code at the same "__", so both must use the same separator.
 */
export async function findLorcanaCards(query: string, signal: AbortSignal): Promise<PickedCard[]> {
  const { cards } = await searchLorcanaCards({ data: { query, limit: 24 }, signal })
  return cards.map((print) => ({
    code: joinParts([print.scrydex_id, print.variant_name], '__')!,
    scrydex_id: print.scrydex_id,
    name: print.display_title,
    set_code: print.expansion_code || print.expansion_id,
    set_name: print.expansion_name,
    number: print.number,
    printed_number: print.number,
    rarity: print.rarity,
    image_url: print.image_large,
    thumbnail_url: print.image_small,
    language: /^en/i.test(print.language) ? 'english' : print.language.toLowerCase(),
    domain: joinParts(print.ink_types ?? [], ' / '),
    type: print.supertype,
    variantKey: print.variant_name,
  }))
}

/**
 * Returns null instead of an empty text if no part is left. For example, "LR+" and `false` give
 * "LR+", without a separator.
 */
function joinParts(parts: readonly (string | false | null)[], joiner: string): string | null {
  return parts.filter(Boolean).join(joiner) || null
}
