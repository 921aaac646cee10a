import {
  type Choice,
  LANGUAGES,
  ONE_PIECE_RARITIES,
  POKEMON_RARITIES,
  RARITIES,
  RIFTBOUND_RARITIES,
} from '@/data/marketplace'

/**
 * Returns a value's label. A saved value that isn't in the list is returned as it is, so that old rows never
 * break a page.
 */
export function labelOf(choices: readonly Choice[], value: string | null | undefined): string {
  return choices.find((choice) => choice.value === value)?.label ?? value ?? ''
}

export function getRaritiesForGame(game: string | null | undefined): readonly string[] {
  switch (game) {
    case 'pokemon':
      return POKEMON_RARITIES
    case 'one_piece':
      return ONE_PIECE_RARITIES
    case 'riftbound':
      return RIFTBOUND_RARITIES
    default:
      return RARITIES
  }
}

export const LANGUAGE_CHOICES: readonly Choice[] = LANGUAGES.map(({ value, label, flag }) => ({
  value,
  label: `${flag} ${label}`,
}))
