/*
 * Turns the text lists of starter decks into parsed lines and into an index from card code to the
 * decks that use it. A list is split and trimmed, each line is parsed by itself, and a line that
 * does not parse is left out. Codes are made upper case on the way, so that a declared leader and
 * the lines of a list meet under the same key.
 */
import type { StarterDeck } from '@/data/starter-decks'
import { distinct } from '@/lib/audits/lists'
import { groupBy } from '@/lib/base/group-by'
import { upperTrimmed } from './card-names'

export type StarterLine = { qty: number; code: string; label: string }

export type StarterCodeUsage = {
  deckId: string
  deckName: string
  deckLabel: string
  qty: number
  isDeclaredLeader: boolean
}

export const nameDeck = (deck: StarterDeck) => ({ deckId: deck.id, deckName: deck.deck_name })

export const isDeclaredLeaderOf = (deck: StarterDeck, code: string) =>
  upperTrimmed(code) === upperTrimmed(deck.leader_code)

export const rawLinesOf = (deck: StarterDeck) =>
  deck.list
    .split('\n')
    .map((line) => line.trim())
    .filter(Boolean)

export function parseStarterLine(line: string): StarterLine | null {
  // The line "4 op01-016 Nami" gives qty 4, code OP01-016 and label Nami. Without a quantity or a
  // label, the result is null.
  const match = /^(\d+)\s+([A-Z]{2,4}\d{2,3}-\d{2,4})\s+(.+)$/i.exec(line.trim())
  return match && { qty: Number(match[1]), code: match[2]!.toUpperCase(), label: match[3]! }
}

/** Returns the lines that can be parsed. */
export function starterLinesOf(deck: StarterDeck) {
  return rawLinesOf(deck).flatMap((rawLine) => {
    const line = parseStarterLine(rawLine)
    return line ? { rawLine, ...line } : []
  })
}

/**
 * The set code may be a single letter: p-001 gives P and 001. A code that does not match gives
 * null for both parts.
 */
export function splitCardCode(code: string) {
  const match = /^([A-Z]{1,4}\d{0,3})-(\d{2,4})$/.exec(code.toUpperCase())
  return { setCode: match?.[1] ?? null, cardNumber: match?.[2] ?? null }
}

/** Maps each code to its uses. In each deck, the declared leader comes first, then the deck's lines. */
export function collectStarterCodeUsages(decks: readonly StarterDeck[]): Map<string, StarterCodeUsage[]> {
  const appearances = decks.flatMap((deck) => {
    const leader = { qty: 1, code: upperTrimmed(deck.leader_code), label: deck.leader_name }
    // A leader that is also in its deck's list gets two usages, both flagged as declared leader.
    return [leader, ...starterLinesOf(deck)].map(({ qty, code, label }) => ({
      code,
      usage: { ...nameDeck(deck), deckLabel: label, qty, isDeclaredLeader: isDeclaredLeaderOf(deck, code) },
    }))
  })
  const groups = groupBy(appearances, ({ code }) => code)
  return new Map([...groups].map(([code, group]) => [code, group.map(({ usage }) => usage)]))
}

export const mainDeckLabels = (usages: StarterCodeUsage[]) =>
  distinct(usages.filter((usage) => !usage.isDeclaredLeader).map((usage) => usage.deckLabel))
