export const DEFAULT_SETTINGS = {
  showTotalValue: true,
  showGameBreakdown: true,
  showItemReferenceValues: true,
  showUnpriced: true,
  showSlabs: true,
  showItemMeta: true,
  // The next two settings are saved but have no effect, since snapshots never contain costs.
  showCostBasis: false,
  showGainLoss: false,
  showOwnerName: true,
  showUsernameLink: false,
}

export type ShareSettings = typeof DEFAULT_SETTINGS
export type ShareMode = 'showcase' | 'sellout'

export const SHARE_HAS_CHANGED =
  'Your share link has changed since you opened this. Check your cards and settings, and save again.'
export const NOTHING_TO_SHARE = 'Select at least one game or card to share.'

export const TOO_MUCH_TO_SHARE = 'This is too much for one link. Leave out some games or cards.'

export const SHARE_LIMITS = { title: 140, sellerNote: 2000, contactNote: 500 }

const GAME_KEY_ALIASES = new Map([
  ['onepiece', 'one_piece'],
  ['pokémon', 'pokemon'],
])

export function normalizeGameKey(game: string): string {
  const key = game.trim().toLowerCase().replace(/\s+/g, '_')
  return GAME_KEY_ALIASES.get(key) ?? key
}

/** Returns the games sorted and without duplicates. Null stands for every game. */
export function normalizeIncludedGames(games: readonly string[] | null | undefined): string[] | null {
  const keys = [...new Set(games?.map(normalizeGameKey))].filter(Boolean).sort()
  return keys.length > 0 ? keys : null
}
