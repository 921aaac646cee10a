/** Labels of the rarities, from the most common up. */
const LABELS: ReadonlyMap<string, string> = new Map([
  ['C', 'Common'],
  ['C+', 'Common+'],
  ['C++', 'Common++'],
  ['U', 'Uncommon'],
  ['U+', 'Uncommon+'],
  ['R', 'Rare'],
  ['R+', 'Rare+'],
  ['LR', 'Legend Rare'],
  ['LR+', 'Legend Rare+'],
  ['LR++', 'Legend Rare++'],
  ['SP', 'Special'],
  ['OTHER', 'Other'],
])

/**
 * A `Map` keeps its insertion order, so the order of `LABELS` is the sort order.
 */
export const GUNDAM_RARITY_ORDER = [...LABELS.keys()]

export const gundamRarityLabel = (code: string | null | undefined) =>
  code ? (LABELS.get(code) ?? code) : '—'

/**
 * Unknown codes share position 12, right after "OTHER" at 11.
 */
const positionOf = (code: string) => (LABELS.has(code) ? GUNDAM_RARITY_ORDER.indexOf(code) : LABELS.size)

/**
 * Only different unknown codes can tie here; they are then sorted by their text.
 */
export const compareGundamRarity = (a: string, b: string) =>
  positionOf(a) - positionOf(b) || a.localeCompare(b)
