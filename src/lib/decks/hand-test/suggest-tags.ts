/*
 * Suggests role tags from the cost in a card's name and from a table of name patterns, some of
 * which apply to one game only. The suggestions gather in a set, so a tag that several rules
 * suggest comes back once.
 */
import { type CardRoleTag, extractCost } from './card-tags'

const COUNTER = /\bcounter\b|\+[12]000|2k counter/

/** A tag is suggested if the lower-cased name matches all of its patterns. */
const NAME_RULES: { tag: CardRoleTag; patterns: RegExp[]; tcg?: string }[] = [
  { tag: 'Searcher', patterns: [/\b(search|look at|reveal|tutor)/] },
  { tag: 'Counter', patterns: [COUNTER] },
  { tag: '2k Counter', patterns: [COUNTER, /2000|2k/] },
  { tag: 'Defensive', patterns: [/\b(blocker|defend|protect)\b/] },
  { tag: 'Removal', patterns: [/\b(destroy|remove|banish|ko|damage)\b/] },
  { tcg: 'onepiece', tag: 'Event', patterns: [/\bevent\b/] },
  { tcg: 'onepiece', tag: 'Starter', patterns: [/\b(stage|don|leader)\b/] },
  { tcg: 'pokemon', tag: 'Starter', patterns: [/\bbasic\b/] },
  { tcg: 'pokemon', tag: 'Searcher', patterns: [/\b(ball|research|marnie|supporter)\b/] },
  { tcg: 'pokemon', tag: 'Finisher', patterns: [/\b(ex|vmax|vstar)\b/] },
  { tcg: 'mtg', tag: 'Starter', patterns: [/\b(island|mountain|forest|plains|swamp|land)\b/] },
  { tcg: 'lorcana', tag: 'Brick', patterns: [/\b(uninkable|non-?ink)\b/] },
]

/** Returns the roles that a card's name alone suggests. */
export function suggestTags(name: string, tcg: string): CardRoleTag[] {
  const tags = new Set<CardRoleTag>()
  const cost = extractCost(name)
  // Costs 4 to 6 get neither tag. The null check keeps a cost of 0 as Low Cost and leaves a card
  // without a cost untagged.
  if (cost !== null && cost <= 3) tags.add('Low Cost')
  if (cost !== null && cost >= 7) tags.add('High Cost')
  const text = name.toLowerCase()
  for (const rule of NAME_RULES) {
    // A rule without a game is compared with `tcg` itself, so it applies to each game. The
    // patterns must stay without the `g` flag, which would make `test` remember its position
    // between names.
    if ((rule.tcg ?? tcg) === tcg && rule.patterns.every((pattern) => pattern.test(text))) tags.add(rule.tag)
  }
  return [...tags]
}
