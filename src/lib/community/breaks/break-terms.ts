/** Where breaks are streamed. */
export const PLATFORMS = ['facebook', 'tiktok', 'youtube', 'twitch', 'other'] as const

/** The platforms' names on a break's tile. */
export const PLATFORM_LABEL: Readonly<Record<string, string>> = {
  facebook: 'Facebook',
  tiktok: 'TikTok',
  youtube: 'YouTube',
  twitch: 'Twitch',
  other: 'Live',
}

/** Returns a saved value as words: "one_piece" becomes "One Piece". */
export const spellOut = (value: string) =>
  value.replaceAll('_', ' ').replaceAll(/\b[a-z]/g, (letter) => letter.toUpperCase())

const asChoice = (value: string) => ({ value, label: spellOut(value) })

export const PLATFORM_CHOICES = PLATFORMS.map(asChoice)

// The forms for breaks and for applications each have their own list of games, and both differ from the
// marketplace's.
export const BREAK_GAMES = [
  'pokemon',
  'one_piece',
  'mtg',
  'lorcana',
  'gundam',
  'weiss_schwarz',
  'union_arena',
  'others',
].map(asChoice)

export const APPLICATION_GAMES = [
  { value: 'pokemon', label: 'Pokémon' },
  { value: 'one_piece', label: 'One Piece' },
  { value: 'weiss_schwarz', label: 'Weiss Schwarz' },
  { value: 'mtg', label: 'Magic: The Gathering' },
  { value: 'gundam', label: 'Gundam' },
  { value: 'lorcana', label: 'Lorcana' },
  { value: 'union_arena', label: 'Union Arena' },
  { value: 'others', label: 'Others' },
]

export const DURATIONS = [
  { value: '1', label: '1 hour' },
  { value: '2', label: '2 hours' },
  { value: '4', label: '4 hours' },
  { value: '6', label: '6 hours' },
]
