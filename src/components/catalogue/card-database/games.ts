/*
 * Static data for the tiles of the card games: the live ones with text, icon, logo and target
 * route, and the coming ones as plain names. The logos are read from Vite's environment variables
 * once, when the module loads, and a tile without one still has its icon.
 */
import { type LucideIcon, RocketIcon, ShipIcon, SparklesIcon, SwordsIcon, ZapIcon } from 'lucide-react'

/**
 * `logo` is optional but `icon` isn't, so a tile has something to draw in either case. `to` lists
 * the routes one by one, so a game with a new route must be added there first.
 */
export type LiveGame = {
  title: string
  subtitle: string
  badge: string
  icon: LucideIcon
  logo?: string
  to: '/one-piece-db' | '/pokemon-db' | '/gundam-db' | '/riftbound-db' | '/lorcana-db'
}

/**
 * Returns the URL of a game's logo. The logos belong to their owners and aren't part of the project, so this
 * returns nothing for one that the operator hasn't added.
 */
function logoFile(name: string) {
  // A list of file names separated by commas. The names are compared exactly: in `a.png, b.png`
  // the second entry starts with a space and wouldn't match `b.png`. Vite fills in the variable at
  // build time, so a change to it needs a new build.
  const files: string = import.meta.env.VITE_GAME_LOGO_FILES ?? ''
  return files.split(',').includes(name) ? `/game-logos/${name}` : undefined
}

/**
 * Holds two games only. The three tiles below are constants of their own, so code that goes
 * through this array doesn't meet them.
 */
export const ACTIVE_GAMES: LiveGame[] = [
  {
    title: 'One Piece Card Game',
    subtitle: 'Browse sets, search cards, and view Yuyutei reference pricing.',
    badge: 'Yuyutei Reference',
    icon: ShipIcon,
    logo: import.meta.env.VITE_ONE_PIECE_LOGO_URL,
    to: '/one-piece-db',
  },
  {
    title: 'Pokémon TCG',
    subtitle: 'Browse Pokémon sets, search cards, and view external market data.',
    badge: 'External Market Reference',
    icon: ZapIcon,
    logo: logoFile('pokemon-tcg.png'),
    to: '/pokemon-db',
  },
]

export const GUNDAM_BETA_TILE: LiveGame = {
  title: 'Gundam Card Game',
  subtitle: 'Browse Gundam sets and cards. Yuyutei reference pricing.',
  badge: 'Yuyutei Reference · Beta',
  icon: RocketIcon,
  logo: import.meta.env.VITE_GUNDAM_LOGO_URL,
  to: '/gundam-db',
}

export const RIFTBOUND_TILE: LiveGame = {
  title: 'Riftbound',
  subtitle: 'Browse Riftbound sets, search cards, and view external market references.',
  badge: 'External Market Reference',
  icon: SwordsIcon,
  logo: logoFile('riftbound.png'),
  to: '/riftbound-db',
}

export const LORCANA_TILE: LiveGame = {
  title: 'Disney Lorcana',
  subtitle: 'Browse Lorcana sets, search cards, and view external market references.',
  badge: 'External Market Reference',
  icon: SparklesIcon,
  logo: logoFile('disney-lorcana.png'),
  to: '/lorcana-db',
}

/**
 * Names without a route or an icon. A game that goes live needs a full `LiveGame` entry and should
 * leave this list.
 */
export const COMING_SOON = [
  'Yu-Gi-Oh!',
  'Digimon Card Game',
  'Dragon Ball Super Card Game Fusion World',
  'Dragon Ball Super Card Game Masters',
  'Union Arena',
  'Cardfight!! Vanguard',
  'Godzilla Card Game',
  'hololive Official Card Game',
  'Palworld Official Card Game',
  'Shadowverse: Evolve',
  'Weiss Schwarz',
  'Final Fantasy TCG',
  'Echoes of Astra',
  'MetaZoo',
  'Ultraman Card Game',
]
