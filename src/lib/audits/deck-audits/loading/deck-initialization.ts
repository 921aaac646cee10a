/*
 * Reports how many physical copies each starter deck loses when it is loaded without its list of
 * copies, and whether the cards that were loaded all turn up in a zone. `measureOpenings` supplies
 * the opened decks with their card count per zone, and `toRow` compares these counts with the
 * parsed list. Two separate checks result: lost copies compare the list with the lookups, while
 * the identity compares the lookups with the zones.
 */
import { estimateLife, HAND_SIZE } from '@/lib/dozad-test-runner/build-side'
import { BUILD_SIDE_FILE } from '../code-locations'
import { leaderOf } from '../loaded-deck'
import type { DeckRun } from '../map-sequentially'
import { nameDeck } from '../starter-lines'
import { countCards, measureOpenings, type OpenedDeck } from './opening-zones'

export const DECK_INIT_AUDIT_STORAGE_KEY = 'dozad_deck_init_audit_v1'

export type DeckInitAuditResult = ReturnType<typeof buildDeckInitialization>
export type DeckInitAuditRow = ReturnType<typeof toRow>

const COLLAPSE_CAUSE = [
  'This audit loads each deck without its list of copies. Games load it with that list: see Verify Deck Integrity.',
  'Decks are loaded into the AI simulator via resolveDeck(), which keys by card code.',
  'Every duplicate copy (qty > 1) is collapsed to a single SimCard, so a 51-card decklist with 15 unique codes becomes a 15-card simulated deck.',
  "The 'expected vs actual' gap of the decks below is this qty-collapse.",
  `Pipeline: parseDeckList → resolveDeck (new Set(names), one lookup per name) → buildSide() in ${BUILD_SIDE_FILE} iterates lookups.keys(), creating exactly one SimCard per unique code.`,
  'No gameplay code was modified by this audit.',
].join(' ')

export const loadDeckInitialization = (run: DeckRun) =>
  measureOpenings(run, 'admin:deck-init-audit', { withEntries: false })

/**
 * Either check alone flags a row, since the identity can hold for a deck that lost copies.
 */
export const isFlagged = (row: DeckInitAuditRow) =>
  row.missingPhysicalCopies > 0 || !row.accounting.identityHolds

function toRow(opened: OpenedDeck) {
  const { deck, parsed, lookups, zones } = opened
  const leader = leaderOf(opened)
  const estimatedLife = estimateLife(leader?.power)
  const parsedTotal = parsed.cards.length
  // The lookups have one key per code, so this is the number of repeated copies: 51 cards with 15
  // codes give 36.
  const missing = parsedTotal - lookups.size
  // Takes off one card for the leader, then life and hand. With 51 cards, 5 life and a hand of 5,
  // 40 remain. The floor of 0 matters for very short lists.
  const expectedRemaining = Math.max(0, parsedTotal - 1 - estimatedLife - HAND_SIZE)
  // One SimCard per code survives, so a code with quantity 4 loses 3 copies.
  const duplicates = parsed.entries
    .filter(({ qty }) => qty > 1)
    .map(({ name, qty }) => ({ code: name, qty, lostCopies: qty - 1 }))
  const accountedFor = countCards(zones)
  // The comparison is with the loaded codes, not the parsed total, because the deck was opened
  // without its copies.
  const identityHolds = accountedFor === lookups.size

  const notes: string[] = []
  if (missing > 0) {
    notes.push(
      `Decklist declares ${parsedTotal} physical cards but only ${lookups.size} unique SimCards were instantiated. ${missing} duplicate copies were collapsed at load time (resolveDeck dedupes by code).`,
    )
  }
  if (!identityHolds) {
    const terms = Object.entries(zones).map(([zone, cards]) => `${zone}(${cards})`)
    notes.push(`Identity: ${terms.join(' + ')} = ${accountedFor}, but loaded total = ${lookups.size}.`)
  }
  // A positive `delta` means that the deck zone holds fewer cards than the full list would leave
  // there. The duplicates are copied before sorting, so `duplicates` keeps the order of the list.
  return {
    ...nameDeck(deck),
    leaderCode: leader?.code ?? null,
    estimatedLife,
    parsedTotal,
    uniqueCodes: parsed.entries.length,
    loadedLookups: lookups.size,
    missingPhysicalCopies: missing,
    expectedRemaining,
    actualRemaining: zones.deck,
    delta: expectedRemaining - zones.deck,
    duplicates,
    topMissingIds: [...duplicates].sort((a, b) => b.lostCopies - a.lostCopies).slice(0, 10),
    accounting: { side: 'player', ...zones, accountedFor, loadedTotal: lookups.size, identityHolds },
    notes,
  }
}

export function buildDeckInitialization(decks: OpenedDeck[], now: Date) {
  const rows = decks.map(toRow)
  // The explanation is about collapsed copies, so it is left out when no deck lost any, even if an
  // identity fails.
  const hasLostCopies = rows.some((row) => row.missingPhysicalCopies > 0)
  return { generatedAt: now.getTime(), rootCause: hasLostCopies ? COLLAPSE_CAUSE : null, rows }
}
