import type { TcgId } from './hand-evaluation'

/** The games' labels, in the order of their chips. */
export const TCG_LABEL: Record<TcgId, string> = {
  onepiece: 'One Piece',
  pokemon: 'Pokémon',
  mtg: 'MTG',
  lorcana: 'Lorcana',
  generic: 'Generic',
}

/**
 * The games that can be selected. A loaded deck may belong to any other game, whose rules are then used to
 * score it.
 */
export const ACTIVE_TCGS: readonly TcgId[] = ['onepiece', 'generic']
