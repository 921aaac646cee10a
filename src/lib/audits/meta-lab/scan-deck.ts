/*
 * Judges how much of one deck the simulator can play. The codes are counted and matched to cards,
 * each card's effect is split into timing blocks and judged by how many of them are read, and the
 * verdicts are added up into coverage, confidence and a list of issues. The report uses
 * `matchCards` and `isLeader` too, so its plan rests on the same matching as the scans.
 */
import { groupBy } from '@/lib/base/group-by'
import { ownValue } from '@/lib/base/own-keys'
import { truncateText } from '@/lib/base/truncate-text'
import type { NormalizedCard } from '@/lib/dozad-cards'
import type { CardLookups } from '@/lib/one-piece-cards'
import { pctOf } from '@/lib/simulator/attack-log/attack-decision-log'
import { classifyEffect } from '@/lib/simulator/effect-text/classify'
import type { EffectTiming } from '@/lib/simulator/effect-text/timing'
import { BOARD, readTimingBlocks, type TimingBlock } from '@/lib/simulator/effect-text/timing-blocks'
import type { BatchDeck } from './batch-text'
import { categorizeIssue, type IssueCategory } from './issue-categories'

/** A timing block that the simulator does not play in full. */
export type DeckIssue = {
  cardCode: string
  cardName: string
  timing: EffectTiming
  effectSnippet: string
  category: IssueCategory
  problem: string
}

type NamedCard = { code: string; name: string }

/**
 * `supported` to `missing` count distinct codes, and `coveragePct` is based on them. `confidence` considers
 * the number of copies.
 */
export type DeckCoverageScan = {
  name: string
  totalCards: number
  /**
   * Counts codes as written, including the missing ones, so two spellings of one card count as
   * two.
   */
  uniqueCards: number
  supported: number
  partial: number
  unsupported: number
  noEffect: number
  missing: number
  coveragePct: number
  confidence: number
  confidenceLabel: 'High' | 'Medium' | 'Low'
  unsupportedCards: NamedCard[]
  partialCards: NamedCard[]
  /**
   * Holds one entry for each block with an issue, so a card can occur more than once.
   */
  issues: DeckIssue[]
  invalidCodes: string[]
  hasLeader: boolean
  deckSizeWarning: string | null
}

type Verdict = 'supported' | 'partial' | 'unsupported' | 'noEffect'

/**
 * How much a card adds to the confidence. "noEffect" counts in full, since the game's rules handle text
 * without a timing, such as keywords.
 */
const WORTH: Record<Verdict, number> = { supported: 1, noEffect: 1, partial: 0.5, unsupported: 0 }

export const isLeader = (card: NormalizedCard) => card.type?.toLowerCase() === 'leader'

/** Counts the copies of each distinct code of a deck. A code that several cards share counts as missing. */
export function matchCards({ cardCodes }: BatchDeck, lookups: CardLookups) {
  const matched: { card: NormalizedCard; copies: number }[] = []
  const invalidCodes: string[] = []
  for (const [code, { length: copies }] of groupBy(cardCodes, (code) => code)) {
    // Reads only the table's own keys; otherwise a code such as `constructor` would find an
    // inherited property.
    const lookup = ownValue(lookups, code)
    if (lookup?.status === 'matched') matched.push({ card: lookup.card, copies })
    else invalidCodes.push(code)
  }
  return { matched, invalidCodes }
}

export function scanDeck(deck: BatchDeck, lookups: CardLookups): DeckCoverageScan {
  const { matched, invalidCodes } = matchCards(deck, lookups)
  const cards = matched.map((entry) => ({ ...entry, ...judgeCard(entry.card) }))
  const named = (wanted: Verdict) =>
    cards
      .filter(({ verdict }) => verdict === wanted)
      .map(({ card }) => ({ code: card.cardCode, name: card.name }))
  const supported = named('supported').length
  const partialCards = named('partial')
  const unsupportedCards = named('unsupported')

  // Cards without text are left out, so that they don't raise the confidence. Two copies of a
  // supported card, one of a partial and one of an unsupported card give 2.5 / 4 = 62.5%.
  const withText = cards.filter(({ card }) => card.effect)
  const confidence = pctOf(
    withText.reduce((sum, { copies, verdict }) => sum + copies * WORTH[verdict], 0),
    withText.reduce((sum, { copies }) => sum + copies, 0),
  )
  // In the coverage, a partial card counts as half: 1 supported, 1 partial and 2 unsupported cards
  // give 1.5 / 4 = 37.5%. Missing codes and cards without a timing block are not in the divisor,
  // and a deck with nothing to judge has 0%.
  return {
    name: deck.name,
    totalCards: deck.cardCodes.length,
    uniqueCards: matched.length + invalidCodes.length,
    supported,
    partial: partialCards.length,
    unsupported: unsupportedCards.length,
    noEffect: named('noEffect').length,
    missing: invalidCodes.length,
    coveragePct: pctOf(
      supported + partialCards.length / 2,
      supported + partialCards.length + unsupportedCards.length,
    ),
    confidence,
    confidenceLabel: labelConfidence(confidence),
    unsupportedCards,
    partialCards,
    issues: cards.flatMap(({ issues }) => issues),
    invalidCodes,
    hasLeader: matched.some(({ card }) => isLeader(card)),
    deckSizeWarning: warnAboutSize(deck.cardCodes.length),
  }
}

function judgeCard({ cardCode, name, effect }: NormalizedCard): { verdict: Verdict; issues: DeckIssue[] } {
  const blocks = readTimingBlocks(effect)
  // Must come before the count of unknown blocks: with no blocks, that count is 0, and the card
  // would pass as supported.
  if (!effect || blocks.length === 0) return { verdict: 'noEffect', issues: [] }
  // A block that was read gets here only because of a raw choice step; `!trace.unknown` tells
  // `categorizeIssue` that this is the case.
  const issues = blocks.filter(hasIssue).map(({ timing, trace }) => ({
    cardCode,
    cardName: name,
    timing,
    effectSnippet: truncateText(effect, 220),
    ...categorizeIssue(effect, timing, !trace.unknown),
  }))
  const unknown = blocks.filter(({ trace }) => trace.unknown).length
  // Only unknown blocks affect the verdict, so a supported card can still have issues, from raw
  // choice steps. One unknown block of two makes a card partial, two of two make it unsupported.
  if (unknown === 0) return { verdict: 'supported', issues }
  return { verdict: unknown === blocks.length ? 'unsupported' : 'partial', issues }
}

function hasIssue({ trace, steps }: TimingBlock): boolean {
  return trace.unknown || classifyEffect(steps, BOARD).choiceSteps.some(({ kind }) => kind === 'raw')
}

function labelConfidence(confidence: number): DeckCoverageScan['confidenceLabel'] {
  // Both bounds are inclusive: 90 is High and 75 is Medium.
  if (confidence >= 90) return 'High'
  return confidence >= 75 ? 'Medium' : 'Low'
}

function warnAboutSize(totalCards: number): string | null {
  // Decks of 50 to 65 cards get no warning, and neither does an empty deck.
  if (totalCards > 65) return `Unusually large: ${totalCards} cards`
  return totalCards > 0 && totalCards < 50 ? `Only ${totalCards} cards (expected ~51 incl. leader)` : null
}
