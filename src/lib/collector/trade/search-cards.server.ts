import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { isRecord } from '@/lib/base/own-keys'
import { resolveCardImage } from '@/lib/catalogue/cards/card-images'
import { formatJpy } from '@/lib/catalogue/cards/external-price'
import { pickFrontImage, readUrl } from '@/lib/catalogue/cards/provider-images'
import { searchUntilFound } from '@/lib/catalogue/cards/shorter-searches'
import { gundamJapaneseFromEnglishQuery } from '@/lib/catalogue/gundam/gundam-aliases'
import { formatPrintedNumber } from '@/lib/catalogue/pokemon/pokemon-card-number'
import type { TradeCardHit, TradeGame } from './trade-item'
import { rowsOf } from './trade-reads'
import type { TradeSearch } from './trade-schema'

/** Multiplies the limit in games whose hits are price tiles, since a card has several of them. */
const TILES_PER_CARD = 3
const PRINT_LANGUAGES = { Japanese: 'jp', English: 'en', Other: undefined }
const NO_VARIANT = { variant_key: null, variant_label: null }

const SEARCHES: Record<TradeGame, (search: TradeSearch) => Promise<TradeCardHit[]>> = {
  one_piece: searchOnePiece,
  pokemon: searchPokemon,
  gundam: searchGundam,
  riftbound: searchRiftbound,
}

export async function findTradeCards(search: TradeSearch): Promise<TradeCardHit[]> {
  const query = search.query.trim()
  if (!query) return []
  // New items are Japanese, whatever their game, so the card may be an English one.
  const mayBeEnglish = search.game === 'pokemon' && search.language === 'Japanese'
  // In Japanese only, "Charizard 4/102" would find any card with that number
  if (mayBeEnglish && /\d\s*\/\s*\w*\d/.test(query)) {
    const hits = await findTradeCards({ ...search, language: 'Other' })
    // Japanese cards come first.
    return hits.sort((a, b) => b.language_hint.localeCompare(a.language_hint))
  }
  const hits = await searchUntilFound(query, (name) => SEARCHES[search.game]({ ...search, query: name }))
  return hits.length === 0 && mayBeEnglish ? findTradeCards({ ...search, language: 'English' }) : hits
}

const tileLabel = (parts: (string | false | null)[], yen: number | null) =>
  [...parts, yen && formatJpy(yen)].filter(Boolean).join(' · ')

/** Returns the name of the print, which Yuyu-tei puts in brackets after the card's name. */
const printNames = (name: string | null) =>
  [...(name ?? '').matchAll(/[(（]([^)）]+)[)）]/g)].map(([, print]) => print).join(' / ')

async function searchOnePiece({ query, limit }: TradeSearch): Promise<TradeCardHit[]> {
  const cards = await rowsOf(
    supabaseAdmin
      .rpc('search_one_piece_cards', { _text: query })
      .select('code, name, set_code, image_url, holvane_image_url, rarity')
      .limit(limit),
  )
  if (cards.length === 0) return []
  const codes = cards.map(({ code }) => code)
  const tiles = await rowsOf(
    supabaseAdmin
      .rpc('one_piece_tiles', { _codes: codes })
      .select('card_id, rarity_section, yuyutei_variant_index, price_jpy, card_name_jp, yuyutei_image_url')
      .order('yuyutei_variant_index')
      .order('rarity_section'),
  )

  const hits = cards.flatMap(({ code, name, set_code, rarity, ...images }) => {
    const hit: TradeCardHit = {
      ...NO_VARIANT,
      game: 'one_piece',
      card_id: code,
      code,
      number_label: code,
      name: name || code,
      set_code,
      rarity,
      image_url: resolveCardImage(images),
      language_hint: 'Japanese',
    }
    const ofTiles = tiles
      .filter((tile) => tile.card_id === code)
      .map(({ rarity_section: section, yuyutei_variant_index: index, ...tile }) => ({
        ...hit,
        image_url: tile.yuyutei_image_url || hit.image_url,
        variant_key: `${section}#${index}`,
        variant_label: tileLabel([printNames(tile.card_name_jp), section, `#${index}`], tile.price_jpy),
      }))
    return ofTiles.length > 0 ? ofTiles : [hit]
  })
  return hits.slice(0, limit * TILES_PER_CARD)
}

async function searchPokemon({ query, limit, language }: TradeSearch): Promise<TradeCardHit[]> {
  const cards = await rowsOf(
    supabaseAdmin
      .rpc('search_pokemon_cards', { _text: query, _language: language && PRINT_LANGUAGES[language] })
      .select(
        'card_id, name, set_id, set_name, rarity, number, printed_total, language, holvane_image_url, image_small_url',
      )
      .limit(limit),
  )
  return cards.map((card) => ({
    ...NO_VARIANT,
    game: 'pokemon',
    card_id: card.card_id,
    code: card.card_id,
    name: card.name || card.card_id,
    set_code: card.set_name ?? card.set_id,
    image_url: card.holvane_image_url ?? card.image_small_url,
    rarity: card.rarity,
    language_hint: card.language === 'jp' ? 'Japanese' : 'English',
    number_label: formatPrintedNumber(card, card.printed_total),
  }))
}

async function searchGundam({ query, limit }: TradeSearch): Promise<TradeCardHit[]> {
  const tiles = await rowsOf(
    supabaseAdmin
      .rpc('search_gundam_tiles', { _texts: [query, ...gundamJapaneseFromEnglishQuery(query)] })
      .select(
        'card_code, set_code, card_name_jp, rarity_normalized, rarity_section, yuyutei_variant_index, price_jpy, yuyutei_image_url, is_parallel',
      )
      .order('card_code')
      .order('yuyutei_variant_index')
      .limit(limit * TILES_PER_CARD),
  )
  return tiles.map(({ card_code: code, rarity_section: section, yuyutei_variant_index: index, ...tile }) => ({
    game: 'gundam',
    card_id: code,
    code,
    number_label: code,
    name: tile.card_name_jp || code,
    set_code: tile.set_code,
    image_url: tile.yuyutei_image_url,
    rarity: tile.rarity_normalized,
    language_hint: 'Japanese',
    variant_key: `${section || 'default'}#${index}`,
    variant_label: tileLabel(
      [tile.rarity_normalized ?? section, `#${index}`, tile.is_parallel && 'Parallel'],
      tile.price_jpy,
    ),
  }))
}

async function searchRiftbound({ query, limit }: TradeSearch): Promise<TradeCardHit[]> {
  const cards = await rowsOf(
    supabaseAdmin
      .rpc('search_riftbound_cards', { _text: query })
      .select('scrydex_id, name, expansion_code, expansion_name, rarity, images, number, printed_number')
      .limit(limit),
  )
  return cards.map(({ images, ...card }) => ({
    ...NO_VARIANT,
    game: 'riftbound',
    card_id: card.scrydex_id,
    name: card.name || card.scrydex_id,
    code: card.printed_number ?? card.number ?? card.scrydex_id,
    set_code: card.expansion_code ?? card.expansion_name,
    image_url: (isRecord(images) && readUrl(images.small ?? images.normal)) || pickFrontImage(images).small,
    rarity: card.rarity,
    language_hint: 'English',
    number_label: card.printed_number ?? card.number,
  }))
}
