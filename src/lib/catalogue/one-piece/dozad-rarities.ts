/** Rarities from the most common up; unrecognised ones come last. */
const DOZAD_RARITY_TIERS = new Map([
  ['common', 'Common'],
  ['uncommon', 'Uncommon'],
  ['rare', 'Rare'],
  ['leader', 'Leader'],
  ['super-rare', 'Super Rare'],
  ['secret-rare', 'Secret Rare'],
  ['treasure-rare', 'Treasure Rare'],
  ['special-card', 'Special Card'],
  ['alt-art', 'Parallel / Alternate Art'],
  ['manga-rare', 'Manga Rare'],
  ['promo', 'Promo'],
])
/**
 * The position in the map is the rank, so moving an entry there changes the sort order.
 */
const TIER_KEYS = [...DOZAD_RARITY_TIERS.keys()]

export const dozadRarityLabel = (key: string) => DOZAD_RARITY_TIERS.get(key) ?? 'Other'
/**
 * An unknown key has index -1, which becomes 0 and therefore 99. Common is 1 and promo 11.
 */
export const dozadRarityRank = (key: string) => TIER_KEYS.indexOf(key) + 1 || 99

type Described = Partial<Record<'rarity' | 'rarity_section' | 'jp_name' | 'official_name', string | null>>

/** Detects special prints, which Yuyu-tei marks in the name, whatever section it lists them in. */
export function detectDozadVariant({ rarity, rarity_section, jp_name, official_name }: Described) {
  // The separator keeps the end of one field and the start of the next from matching as one
  // phrase.
  const text = [rarity, rarity_section, jp_name, official_name].filter(Boolean).join(' | ').toLowerCase()
  // Has to come before the test for alternate art, since "comic parallel" also contains
  // "parallel".
  if (/\bmanga\s*rare\b|\bcomic\s*parallel\b|コミパラ|漫画/.test(text)) return 'manga-rare'
  return /\balt(ernate)?\s*art\b|\bparallel\b|パラレル|\baa\b/.test(text) ? 'alt-art' : null
}

/** The first match wins: "uncommon" contains "common", and nearly all contain "rare". */
const SPELLINGS = [
  { key: 'manga-rare', word: 'manga' },
  { key: 'treasure-rare', word: 'treasure', code: 'tr' },
  { key: 'secret-rare', word: 'secret', code: 'sec' },
  { key: 'super-rare', word: 'super rare', code: 'sr' },
  { key: 'special-card', word: 'special', code: 'sp' },
  { key: 'leader', word: 'leader', code: 'l' },
  { key: 'uncommon', word: 'uncommon', code: 'uc' },
  { key: 'common', word: 'common', code: 'c' },
  { key: 'promo', word: 'promo', code: 'p' },
  { key: 'rare', word: 'rare', code: 'r' },
]

export function canonicalDozadRarityKey(card: Described): string {
  const text = (card.rarity ?? card.rarity_section ?? '').toLowerCase().replace(/\s+/g, ' ').trim()
  // A code must equal the whole text, because a single letter such as "r" occurs in other rarities
  // too. A word may stand anywhere.
  const spelling = SPELLINGS.find(({ word, code }) => text === code || text.includes(word))
  // A special print outranks the stated rarity: SR with パラレル in the Japanese name gives alt-art,
  // not super-rare.
  return detectDozadVariant(card) ?? spelling?.key ?? 'other'
}
