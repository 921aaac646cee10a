import { ownValue } from '@/lib/base/own-keys'

export const ALL_TAGS = [
  'Starter',
  'Searcher',
  'Counter',
  '2k Counter',
  'Event',
  'Removal',
  'Brick',
  'Engine',
  'Finisher',
  'Low Cost',
  'High Cost',
  'Defensive',
] as const

export type CardRoleTag = (typeof ALL_TAGS)[number]

/** Each card's tags, keyed by its lower-cased name in the deck list. A saved map may contain unknown tags. */
export type CardTagMap = Record<string, string[]>

export const CARD_ROLE_EXPLANATIONS: Record<CardRoleTag, { label: string; description: string }> = {
  Starter: { label: 'Starter', description: 'Gets your game going in the first turns.' },
  Searcher: { label: 'Searcher', description: 'Digs through the deck for the pieces that the hand lacks.' },
  Counter: { label: 'Counter', description: 'Can be given up from the hand to blunt an attack.' },
  '2k Counter': { label: '2k Counter', description: 'Adds 2000 power in defense: the best counter value.' },
  Event: { label: 'Event', description: 'Works once and leaves no body on the board.' },
  Removal: { label: 'Removal', description: "Takes an opponent's card off the board, or weakens it." },
  Brick: { label: 'Brick', description: 'Does nothing for you in an opening hand.' },
  Engine: { label: 'Engine', description: 'Keeps cards or resources coming, turn after turn.' },
  Finisher: { label: 'Finisher', description: 'Closes the game late, and is dead weight early.' },
  'Low Cost': { label: 'Early Play', description: 'Cheap enough to be played in the first turns.' },
  'High Cost': { label: 'Late Play', description: 'Waits in the hand until you can pay for it.' },
  Defensive: { label: 'Defensive', description: 'Protects your Leader or your board, as a Blocker does.' },
}

export function effectiveTags(name: string, tags: CardTagMap): string[] {
  return ownValue(tags, name.toLowerCase()) ?? []
}

/**
 * Adds a tag to a card, or removes it if the card already has it. A card without tags is removed from the
 * map.
 */
export function toggleTag(tags: CardTagMap, name: string, tag: string): CardTagMap {
  const current = effectiveTags(name, tags)
  const changed = current.includes(tag) ? current.filter((other) => other !== tag) : [...current, tag]
  const key = name.toLowerCase()
  if (changed.length > 0) return { ...tags, [key]: changed }
  const { [key]: _removed, ...others } = tags
  return others
}

/** Returns the cost that a name contains, if any: "Nami (1)", "Zoro [2]", "Luffy 5c". */
export function extractCost(name: string): number | null {
  const digits = name.match(/[([](\d+)[)\]]/) ?? name.match(/\b(\d+)\s*c\b/i)
  return digits ? Number(digits[1]) : null
}
