import { containsText } from '@/lib/backend/literal-search'
import { supabase } from '@/lib/backend/supabase'
import { inChunks } from '@/lib/base/in-chunks'
import { resolveCardImage } from '@/lib/catalogue/cards/card-images'
import { getPlayableBaseCode } from '@/lib/catalogue/cards/card-keys'
import { buildCardFamily } from './card-family'
import type { CardRows } from './eco-card'
import { type EcoDeck, type EcoDeckEntry, guessLeaderCode, parseEntries, toEcoDeck } from './eco-deck'

// On the server `supabase` never has a session, so these reads return only what a visitor may see. No deck is
// cached between calls: one that was made private is missing from the next response.

export const ECO_DECK_LIMIT = 200

/** The parsed lists of the last call, by their text. Parsing all of them each time could block the server. */
let parsed = new Map<unknown, EcoDeckEntry[]>()

/** Returns the newest public decks whose lists contain card codes, newest first. */
export async function loadPublicDecks(): Promise<EcoDeck[]> {
  const { data } = await supabase
    .from('saved_decks')
    .select('id, deck_name, leader_code, leader_name, list:deck_json->list, format, tags, updated_at')
    .in('visibility', ['public', 'featured'])
    .order('updated_at', { ascending: false })
    .order('id')
    .limit(ECO_DECK_LIMIT)
    .throwOnError()
  const known = parsed
  parsed = new Map()
  const decks = data
    .map(({ list, ...deck }) => {
      const entries = known.get(list) ?? (typeof list === 'string' ? parseEntries(list) : [])
      parsed.set(list, entries)
      return { ...deck, entries }
    })
    .filter(({ entries }) => entries.length > 0)
  const leaders = await loadCardsByCodes(decks.flatMap((deck) => guessLeaderCode(deck) ?? []))
  return decks.map((deck) => toEcoDeck(deck, leaders))
}

/** Maximum number of codes in a request, which sends them in its URL. */
const CODES_PER_READ = 170
/**
 * Members type these codes. With longer ones or other signs, the URL could become too long, and no page would
 * show any deck. Special printings have long codes, such as OP05-060_TREASURE_RARE.
 */
const CARD_CODE = /^[\w-]{1,40}$/

export async function loadCardsByCodes(codes: readonly string[]): Promise<CardRows> {
  const wanted = [...new Set(codes.map((code) => code.toUpperCase()))].filter((code) => CARD_CODE.test(code))
  const cards = (await Promise.all(inChunks(wanted, CODES_PER_READ).map(readCards))).flat()
  return new Map(cards.map((card) => [card.code, { ...card, image_url: resolveCardImage(card) }]))
}

async function readCards(codes: string[]) {
  const { data } = await supabase
    .from('dozad_cards')
    .select(
      'code, name, set_code, type, color, cost, power, counter, keywords, rarity, effect, image_url, holvane_image_url',
    )
    .in('code', codes)
    .throwOnError()
  return data
}

export async function loadCardFamily(code: string) {
  const baseCode = getPlayableBaseCode(code)
  const { data } = await supabase
    .from('dozad_cards')
    .select('code, name, rarity, image_url, holvane_image_url')
    .or(containsText('code', baseCode, { atStart: true }))
    .order('code')
    .throwOnError()
  return buildCardFamily(baseCode, data)
}
