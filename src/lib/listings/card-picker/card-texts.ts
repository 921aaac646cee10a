/*
 * Holds the texts and links of the card picker that differ by game. The functions keep no state,
 * and an unknown game gets no example, a general detail line and no link. The links rely on the
 * suffixes that the search modules add to a card's code, so both must change together.
 */
import type { PickedCard } from './picked-card'

const EXAMPLES: ReadonlyMap<string, string> = new Map([
  ['pokemon', 'e.g. Charizard VMAX, Umbreon, swsh4-25'],
  ['gundam', 'e.g. Gundam Aerial, GD01-001'],
  ['riftbound', 'e.g. Arena Kingpin, UNL-1, OGN-296'],
  ['lorcana', 'e.g. Mickey Mouse, Reign of Jafar, ROJ-6'],
  ['one_piece', 'e.g. Gecko Moria, OP09-093, Manga Shanks'],
])

export const searchExample = (game: string) => EXAMPLES.get(game)

/** Returns the line under a card's name, which tells it apart from others with the same name. */
export function describeCard(game: string, card: PickedCard): string {
  return detailsOf(game, card).filter(Boolean).join(' · ')
}

/**
 * May return empty parts, because `describeCard` drops them before it joins the rest.
 */
function detailsOf(game: string, card: PickedCard): (string | null | undefined)[] {
  switch (game) {
    case 'pokemon':
      return [card.set_name, card.number, card.rarity]
    case 'riftbound':
      return [card.code, card.printed_number, card.rarity, card.domain, card.type]
    case 'lorcana':
      // Without the check, a card that has no number would show "#null".
      return [card.set_name, card.number && `#${card.number}`, card.rarity, card.variantKey, card.domain]
    default:
      // Serves Gundam, One Piece and unknown games. A price of 0 is left out like a missing one.
      return [
        card.code,
        card.rarity,
        card.preview_jpy ? `¥${Math.round(card.preview_jpy).toLocaleString('en-PH')}` : null,
      ]
  }
}

/** Returns the URL of a card's page; null for games without one. */
export function cardHubHref(game: string, code: string): string | null {
  switch (game) {
    case 'pokemon':
      return `/pokemon/card/${encodeURIComponent(code)}`
    case 'gundam':
      return `/gundam-db/cards/${encodeURIComponent(code)}`
    case 'riftbound':
      return `/riftbound-db/card/${encodeURIComponent(code)}`
    case 'lorcana': {
      // TFC-7__cold foil gives the id TFC-7 and the variant "cold foil". Joining the rest again
      // preserves a variant that itself contains "__".
      const [id = code, ...variant] = code.split('__')
      const search = variant.length > 0 ? `?variant=${encodeURIComponent(variant.join('__'))}` : ''
      return `/lorcana-db/card/${encodeURIComponent(id)}${search}`
    }
    case 'one_piece':
      return `/card/one_piece/${encodeURIComponent(code.split('_')[0]!.toLowerCase())}`
    default:
      return null
  }
}
