/**
 * The marketplace's enumerations. A `value` is saved in tables, and a `key` is the name of a column, so
 * neither may ever change. A `label` is only shown. Pickers list the entries in this order.
 *
 * Migrations repeat the values. Those that several tables share are in marketplace_terms.sql.
 */

export type Choice = { readonly value: string; readonly label: string }

export const CATEGORIES = [
  { value: 'sealed', label: 'Sealed Products' },
  { value: 'slabs', label: 'Slabs / Graded' },
  { value: 'singles', label: 'Singles' },
  { value: 'accessories', label: 'Accessories' },
] as const satisfies readonly Choice[]

export type Category = (typeof CATEGORIES)[number]['value']

export const GAMES = [
  { value: 'pokemon', label: 'Pokémon' },
  { value: 'one_piece', label: 'One Piece' },
  { value: 'gundam', label: 'Gundam' },
  { value: 'riftbound', label: 'Riftbound' },
  { value: 'mtg', label: 'Magic: The Gathering' },
  { value: 'lorcana', label: 'Lorcana' },
  { value: 'weiss_schwarz', label: 'Weiss Schwarz' },
  { value: 'union_arena', label: 'Union Arena' },
  { value: 'others', label: 'Others' },
] as const satisfies readonly Choice[]

export type Game = (typeof GAMES)[number]['value']

/** Conditions of an item on offer. The card databases use short codes instead: nm, lp, mp, hp, dm. */
export const CONDITIONS = [
  { value: 'brand_new', label: 'Brand New' },
  { value: 'sealed', label: 'Sealed' },
  { value: 'near_mint', label: 'Near Mint' },
  { value: 'lightly_played', label: 'Lightly Played' },
  { value: 'moderately_played', label: 'Moderately Played' },
  { value: 'heavily_played', label: 'Heavily Played' },
  { value: 'damaged', label: 'Damaged' },
] as const satisfies readonly Choice[]

export type Condition = (typeof CONDITIONS)[number]['value']

/** `short` and `flag` make up the language badge of tiles and detail pages. */
export const LANGUAGES = [
  { value: 'english', label: 'English', short: 'EN', flag: '🇺🇸' },
  { value: 'japanese', label: 'Japanese', short: 'JP', flag: '🇯🇵' },
  { value: 'korean', label: 'Korean', short: 'KR', flag: '🇰🇷' },
  { value: 'chinese_simplified', label: 'Chinese (Simplified)', short: 'CN-S', flag: '🇨🇳' },
  { value: 'chinese_traditional', label: 'Chinese (Traditional)', short: 'CN-T', flag: '🇹🇼' },
  { value: 'asian_english', label: 'Asian English', short: 'ASIA-EN', flag: '🌏' },
  { value: 'other', label: 'Other', short: '•', flag: '🏳️' },
] as const satisfies readonly (Choice & { short: string; flag: string })[]

export type Language = (typeof LANGUAGES)[number]['value']

/** Items of these categories must have a language. Other items don't show one, even if it is saved. */
export const LANGUAGE_REQUIRED_CATEGORIES: readonly string[] = [
  'singles',
  'sealed',
  'slabs',
] satisfies Category[]

export const GRADING_COMPANIES = ['PSA', 'BGS', 'CGC', 'SGC', 'ACE', 'Other'] as const

export const RARITIES = [
  'Common',
  'Uncommon',
  'Rare',
  'Holo Rare',
  'Ultra Rare',
  'Secret Rare',
  'Special Art Rare',
  'Alt Art',
  'Promo',
  'Other',
] as const

export const POKEMON_RARITIES = [
  'Common',
  'Uncommon',
  'Rare',
  'Double Rare',
  'Ultra Rare',
  'Illustration Rare',
  'Special Illustration Rare',
  'Mega Attack Rare',
  'Mega Hyper Rare',
  'Promo',
  'Secret Rare',
  'Other',
] as const

export const ONE_PIECE_RARITIES = [
  'Common',
  'Uncommon',
  'Rare',
  'Super Rare',
  'Secret Rare',
  'Leader',
  'Special Card',
  'Treasure Rare',
  'Promo',
  'Manga Rare',
  'Other',
] as const

export const RIFTBOUND_RARITIES = [
  'Common',
  'Uncommon',
  'Rare',
  'Epic',
  'Legendary',
  'Promo',
  'Other',
] as const

export const FOIL_TYPES = [
  { value: 'non_foil', label: 'Non-Foil' },
  { value: 'foil', label: 'Foil' },
  { value: 'holo', label: 'Holo' },
  { value: 'reverse_holo', label: 'Reverse Holo' },
  { value: 'parallel', label: 'Parallel' },
  { value: 'full_art', label: 'Full Art' },
  { value: 'alternate_art', label: 'Alternate Art' },
  { value: 'rainbow', label: 'Rainbow / Hyper' },
  { value: 'gold', label: 'Gold Foil' },
  { value: 'textured', label: 'Textured' },
  { value: 'serialized', label: 'Serialized' },
  { value: 'promo_finish', label: 'Promo Finish' },
  { value: 'other', label: 'Other' },
] as const satisfies readonly Choice[]

export const SLAB_LABEL_TYPES = [
  'Standard',
  'Reholder',
  'Signature / Auto',
  'Crossover',
  'Pop Report',
  'Other',
] as const

/** The state of the plastic case, not of the card in it. */
export const SLAB_CONDITIONS = [
  { value: 'mint_case', label: 'Mint Case' },
  { value: 'minor_scratches', label: 'Minor Scratches' },
  { value: 'scuffed', label: 'Scuffed' },
  { value: 'cracked', label: 'Cracked' },
] as const satisfies readonly Choice[]

export const SEALED_PRODUCT_TYPES = [
  { value: 'booster_box', label: 'Booster Box' },
  { value: 'case', label: 'Case' },
  { value: 'tin', label: 'Tin' },
  { value: 'etb', label: 'Elite Trainer Box' },
  { value: 'booster_pack', label: 'Booster Pack' },
  { value: 'blister', label: 'Blister Pack' },
  { value: 'deck', label: 'Deck / Starter' },
  { value: 'collection_box', label: 'Collection Box' },
  { value: 'other', label: 'Other' },
] as const satisfies readonly Choice[]

export const SEAL_CONDITIONS = [
  { value: 'factory_sealed', label: 'Factory Sealed' },
  { value: 'shrink_intact', label: 'Shrink Intact' },
  { value: 'no_shrink', label: 'No Shrink, Inner Seal Intact' },
  { value: 'resealed', label: 'Resealed' },
  { value: 'opened', label: 'Opened' },
] as const satisfies readonly Choice[]

export const PH_LOCATIONS = [
  { value: 'Cebu', label: 'Cebu' },
  { value: 'Manila', label: 'Manila' },
  { value: 'Davao', label: 'Davao' },
  { value: 'Bacolod', label: 'Bacolod' },
  { value: 'Iloilo', label: 'Iloilo' },
  { value: 'Other', label: 'Other' },
] as const satisfies readonly Choice[]

/** Each key is a boolean column of listings and of the seller's listing defaults. */
export const COURIERS = [
  { key: 'ships_lbc', label: 'LBC' },
  { key: 'ships_jnt', label: 'J&T Express' },
  { key: 'ships_lalamove', label: 'Lalamove' },
] as const

/** Each key is a boolean column of listings and of the seller's listing defaults. */
export const PAYMENT_METHODS = [
  { key: 'gcash_accepted', label: 'GCash' },
  { key: 'maya_accepted', label: 'Maya' },
] as const

/**
 * Categories of LF ("looking for") posts. Unlike those of listings, the values are singular: convert between
 * the two.
 */
export const LF_CATEGORIES = [
  { value: 'single', label: 'Single' },
  { value: 'slab', label: 'Slab' },
  { value: 'sealed', label: 'Sealed' },
  { value: 'accessory', label: 'Accessory' },
  { value: 'other', label: 'Other' },
] as const satisfies readonly Choice[]

export const LF_STATUSES = [
  { value: 'open', label: 'Open' },
  { value: 'found', label: 'Found' },
  { value: 'closed', label: 'Closed' },
] as const satisfies readonly Choice[]

export const LF_DISCLAIMER =
  'LF posts are buyer requests only. Holvane does not guarantee availability, pricing, authenticity, or transaction completion.'
