import type { TcgId } from './hand-evaluation'

/** In the order of their chips. */
export const TCG_LABEL: Record<TcgId, string> = {
  onepiece: 'One Piece',
  pokemon: 'Pokémon',
  mtg: 'MTG',
  lorcana: 'Lorcana',
  generic: 'Generic',
}

/** The games that can be selected. A loaded deck may have any other game, and is scored by its rules. */
export const ACTIVE_TCGS: readonly TcgId[] = ['onepiece', 'generic']
