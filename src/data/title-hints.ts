import type { FOIL_TYPES, Game, Language, ONE_PIECE_RARITIES, POKEMON_RARITIES } from './marketplace'

/**
 * Terms that sellers and buyers type in free-text titles, and their meaning. Order matters in most lists, as
 * the first match wins. Among rarity and foil aliases, the longest match wins instead.
 */

export type TitleGame = Exclude<Game, 'riftbound' | 'others'>
export type TitleLanguage = Exclude<Language, 'other'>

/** Keywords of each game. The first game with a keyword in the title wins. */
export const GAME_KEYWORDS: readonly (readonly [TitleGame, readonly string[]])[] = [
  [
    'one_piece',
    [
      'one piece',
      'luffy',
      'shanks',
      'zoro',
      'nami',
      'sanji',
      'ace',
      'law',
      'kaido',
      'yamato',
      'katakuri',
      'doflamingo',
      'boa hancock',
      'robin',
      'chopper',
      'usopp',
      'marco',
      'whitebeard',
      'romance dawn',
      'paramount war',
      'pillars of strength',
      'kingdoms of intrigue',
      'awakening of the new era',
      'wings of the captain',
    ],
  ],
  [
    'pokemon',
    [
      'pokemon',
      'pokémon',
      'charizard',
      'pikachu',
      'mewtwo',
      'moonbreon',
      'umbreon',
      'lugia',
      'rayquaza',
      'blastoise',
      'venusaur',
      'gengar',
      'eevee',
      'snorlax',
      // Typed slowly, these two first look like the One Piece characters Zoro and Ace.
      'zoroark',
      'ace spec',
      'evolving skies',
      '151',
      'obsidian flames',
      'paldea',
      'scarlet',
      'violet',
      'crown zenith',
      'lost origin',
      'silver tempest',
      'fusion strike',
      'base set',
      'neo genesis',
      'team rocket',
    ],
  ],
  ['mtg', ['mtg', 'magic the gathering', 'magic gathering', 'planeswalker', 'commander', 'modern horizons']],
  ['lorcana', ['lorcana', 'ursula', 'elsa', 'moana']],
  ['gundam', ['gundam', 'zaku', 'rx-78']],
  ['weiss_schwarz', ['weiss', 'schwarz', 'weiß']],
  ['union_arena', ['union arena']],
]

/** Short names of Pokémon sets. */
export const POKEMON_SET_HINTS: ReadonlyMap<string, string> = new Map([
  ['evs', 'Evolving Skies'],
  ['sit', 'Silver Tempest'],
  ['lor', 'Lost Origin'],
  ['obf', 'Obsidian Flames'],
  ['pal', 'Paldea Evolved'],
  ['mew', '151'],
  ['151', '151'],
  ['cz', 'Crown Zenith'],
  ['bst', 'Brilliant Stars'],
  ['fst', 'Fusion Strike'],
  ['tef', 'Temporal Forces'],
  ['twm', 'Twilight Masquerade'],
  ['scr', 'Shrouded Fable'],
  ['ssp', 'Surging Sparks'],
  ['prb', 'Prismatic Evolutions'],
  ['jtg', 'Journey Together'],
  ['tef-jp', 'Terastal Festival'],
  ['terastal', 'Terastal Festival'],
  ['mega-dream', 'Mega Dream Ex'],
  ['mde', 'Mega Dream Ex'],
])

export const POKEMON_SET_PHRASES: readonly string[] = [
  'evolving skies',
  'obsidian flames',
  'crown zenith',
  'lost origin',
  'silver tempest',
  'fusion strike',
  'brilliant stars',
  'paldea evolved',
  'temporal forces',
  'twilight masquerade',
  'shrouded fable',
  'surging sparks',
  'prismatic evolutions',
  'journey together',
  'terastal festival',
  'mega dream ex',
  'mega dream',
  'scarlet violet',
  '151',
]

export const LANGUAGE_ALIASES: ReadonlyMap<string, TitleLanguage> = new Map([
  ['jp', 'japanese'],
  ['jpn', 'japanese'],
  ['japanese', 'japanese'],
  ['日本語', 'japanese'],
  ['en', 'english'],
  ['eng', 'english'],
  ['english', 'english'],
  ['kr', 'korean'],
  ['kor', 'korean'],
  ['korean', 'korean'],
  ['cn', 'chinese_simplified'],
  ['chs', 'chinese_simplified'],
  ['s-chinese', 'chinese_simplified'],
  ['cht', 'chinese_traditional'],
  ['t-chinese', 'chinese_traditional'],
  ['asia', 'asian_english'],
])

type Aliases<Value extends string> = readonly (readonly [Value, readonly string[]])[]

export const POKEMON_RARITY_ALIASES: Aliases<(typeof POKEMON_RARITIES)[number]> = [
  ['Common', ['c', 'common']],
  ['Uncommon', ['u', 'uncommon']],
  ['Rare', ['r', 'rare']],
  ['Double Rare', ['dr', 'double rare', 'double']],
  ['Ultra Rare', ['ur', 'ultra rare', 'ultra']],
  ['Illustration Rare', ['ir', 'illustration rare', 'ar', 'art rare']],
  [
    'Special Illustration Rare',
    ['sir', 'sar', 'special illustration rare', 'special art rare', 'special art'],
  ],
  ['Mega Hyper Rare', ['hr', 'hyper rare', 'hyper']],
  ['Mega Attack Rare', ['mar', 'mega attack rare']],
  ['Promo', ['promo']],
  ['Secret Rare', ['sr', 'secret rare', 'secret', 'gold rare', 'rainbow rare']],
]

export const ONE_PIECE_RARITY_ALIASES: Aliases<(typeof ONE_PIECE_RARITIES)[number]> = [
  ['Common', ['c', 'common']],
  ['Uncommon', ['uc', 'uncommon']],
  ['Rare', ['r', 'rare']],
  ['Super Rare', ['sr', 'super rare', 'super']],
  ['Secret Rare', ['sec', 'secret rare', 'secret']],
  ['Leader', ['l', 'leader']],
  ['Special Card', ['sp', 'special card', 'special', 'alt art', 'alternate art', 'aa']],
  ['Treasure Rare', ['tr', 'treasure rare', 'treasure']],
  ['Promo', ['promo', 'p']],
  ['Manga Rare', ['manga', 'manga rare', 'mr']],
]

export const FOIL_ALIASES: Aliases<(typeof FOIL_TYPES)[number]['value']> = [
  ['holo', ['holo']],
  ['reverse_holo', ['reverse holo', 'reverse-holo', 'rh']],
  ['foil', ['foil']],
  ['non_foil', ['non-foil', 'non foil']],
  ['parallel', ['parallel']],
  ['full_art', ['full art', 'fa']],
  ['alternate_art', ['alt art', 'alternate art', 'aa']],
  ['rainbow', ['rainbow', 'hyper']],
  ['gold', ['gold']],
  ['textured', ['textured']],
  ['serialized', ['serialized']],
  ['promo_finish', ['promo']],
]

export const SEALED_WORDS: readonly string[] = [
  'booster',
  'etb',
  'elite trainer',
  'booster box',
  'booster pack',
  'tin',
  'deck',
  'case',
  'blister',
  'collection box',
]

/** Words for a language, removed from the name because a generated title adds them in its own form. */
export const DROPPED_LANGUAGE_WORDS: readonly string[] = [
  'jp',
  'jpn',
  'en',
  'eng',
  'kr',
  'kor',
  'cn',
  'chs',
  'cht',
  'asia',
  'asia-en',
]

/**
 * Words for a print, also removed from the name because a generated title adds them in its own form. Earlier
 * entries win over longer ones: "hyper" comes before "hyper rare", so "Hyper Rare" leaves "Rare".
 */
export const DROPPED_PRINT_WORDS: readonly string[] = [
  'holo',
  'reverse holo',
  'reverse-holo',
  'rh',
  'foil',
  'non-foil',
  'non foil',
  'parallel',
  'full art',
  'fa',
  'alt art',
  'alternate art',
  'aa',
  'rainbow',
  'hyper',
  'gold',
  'textured',
  'serialized',
  'promo',
  'sar',
  'sir',
  'ar',
  'ir',
  'ur',
  'hr',
  'sec',
  'sr',
  'tr',
  'sp',
  'leader',
  'manga rare',
  'manga',
  'special illustration rare',
  'illustration rare',
  'special art rare',
  'hyper rare',
  'secret rare',
  'super rare',
  'treasure rare',
  'special card',
  'ultra rare',
  'double rare',
  'dr',
]
