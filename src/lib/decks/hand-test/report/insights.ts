import type { HandTone } from '../hand-evaluation'
import type { HandFacts } from './hand-facts'
import { INSIGHT_POOLS, NEUTRAL_INSIGHTS } from './insight-pools'

const MOST_INSIGHTS = 5

/**
 * Returns an FNV-1a hash with a separator after each text. The product must wrap at 32 bits, so `*` doesn't
 * work.
 */
export function hashStrings(texts: string[]): number {
  let hash = 2166136261 | 0
  for (const text of texts) {
    for (let place = 0; place < text.length; place++)
      hash = Math.imul(hash ^ text.charCodeAt(place), 16777619)
    hash ^= 95
  }
  return Math.abs(hash)
}

/** Returns a hand's insights. The seed varies their order and wording, so that hands don't all read alike. */
export function buildInsights(hand: HandFacts, tone: HandTone, seed: number): string[] {
  const start = seed % INSIGHT_POOLS.length
  const pools = [...INSIGHT_POOLS.slice(start), ...INSIGHT_POOLS.slice(0, start)]
  const pick = (lines: string[], place: number) => lines[(seed + place) % lines.length]!
  const insights = pools
    .filter(({ applies }) => applies(hand))
    .slice(0, MOST_INSIGHTS)
    .map(({ lines }, place) => pick(lines, place))

  const fewest = tone === 'great' || tone === 'bad' ? 3 : 2
  for (let place = 0; insights.length < fewest; place++) insights.push(pick(NEUTRAL_INSIGHTS, place))
  return insights
}
