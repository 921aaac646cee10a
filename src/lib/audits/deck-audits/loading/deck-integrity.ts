/*
 * Verifies that every physical copy in a starter deck ends up in some zone when the deck is loaded
 * with its list of copies. The zone counts of each opened deck are added up and compared with the
 * parsed cards, and the audit passes only if all rows do.
 */
import { leaderOf } from '../loaded-deck'
import type { DeckRun } from '../map-sequentially'
import { nameDeck } from '../starter-lines'
import { countCards, measureOpenings, type OpenedDeck } from './opening-zones'

export const DECK_INTEGRITY_VERIFY_STORAGE_KEY = 'dozad_deck_integrity_verify_v1'

export type DeckIntegrityVerifyRow = ReturnType<typeof toRow>

export const loadDeckIntegrity = (run: DeckRun) =>
  measureOpenings(run, 'admin:deck-integrity-verify', { withEntries: true })

function toRow(opened: OpenedDeck) {
  const { deck, parsed, zones } = opened
  const physicalCards = parsed.cards.length
  const identitySum = countCards(zones)
  // The sum must match exactly, so a surplus fails as well and shows up as a negative
  // `missingCopies`. With 51 parsed cards and a sum of 50, one copy is missing.
  const pass = identitySum === physicalCards
  return {
    ...nameDeck(deck),
    leaderCode: leaderOf(opened)?.code ?? null,
    physicalCards,
    duplicateCopies: physicalCards - parsed.entries.length,
    ...zones,
    identitySum,
    loadedSimCards: identitySum,
    missingCopies: physicalCards - identitySum,
    identityHolds: pass,
    pass,
  }
}

export function buildDeckIntegrity(decks: OpenedDeck[], now: Date) {
  const rows = decks.map(toRow)
  return { generatedAt: now.getTime(), rows, allPass: rows.every((row) => row.pass) }
}
