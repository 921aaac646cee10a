/*
 * Builds a report that traces every copy of the starter-deck cards and lists those that mismatch.
 * loadIdentityResolution does the slow part, loading the decks and then asking the sources about
 * each line; buildIdentityResolution turns that into figures and text without further requests.
 * The counts, findings and summary are derived from one flat list of entries across the decks.
 */
import { distinct } from '@/lib/audits/lists'
import {
  BUILD_SIDE_FILE,
  DECK_PARSER_FILE,
  ONE_PIECE_CARDS_FILE,
  STARTER_DECKS_FILE,
} from '../code-locations'
import { loadDecks } from '../loaded-deck'
import { type DeckRun, mapSequentially } from '../map-sequentially'
import { countSources, describeFailedSources, withFailedSources } from '../query-sources'
import { starterLinesOf } from '../starter-lines'
import { traceCopy } from './identity-entry'
import { readIdentityPayloads } from './identity-payloads'

export const CARD_IDENTITY_RESOLUTION_STORAGE_KEY = 'dozad_card_identity_resolution_v1'

export type CardIdentityResolutionReport = ReturnType<typeof buildIdentityResolution>

const FOCUS_CODES = ['OP09-051', 'OP09-052', 'OP07-090']

export async function loadIdentityResolution(run: DeckRun) {
  const decks = await loadDecks(run, 'admin:card-identity-resolution', { namesDeck: true })
  return mapSequentially(run, decks, async (loaded) => ({
    loaded,
    lines: await mapSequentially(run, starterLinesOf(loaded.deck), async (line) => ({
      ...line,
      payloads: await readIdentityPayloads(line.code),
    })),
  }))
}

export function buildIdentityResolution(
  decks: Awaited<ReturnType<typeof loadIdentityResolution>>,
  now: Date,
) {
  const entries = decks.flatMap(({ loaded, lines }) => {
    // Repeats each line by its quantity so that the index equals the copy's place in the deck:
    // quantities 4 and 2 give positions 0–3 and 4–5. The lines must keep the parser's order, or
    // traceCopy would pair a line with another card's lookup.
    const copies = lines.flatMap((line) => Array.from({ length: line.qty }, () => line))
    return copies.map((line, position) => traceCopy(loaded, line, position))
  })
  const mismatches = entries.filter((entry) => entry.mismatch)
  const { override, backend, external, none } = countSources(entries.map((entry) => entry.selectedSource))
  // Keeps one record per code, so a code with many copies counts once in the description of failed
  // sources.
  const silentByCode = new Map(entries.map((entry) => [entry.deckCode, entry.silent]))
  const silence = describeFailedSources([...silentByCode.values()].flat(), silentByCode.size)
  // The cap of 20 applies to copies before duplicates are removed, so four copies of one code use
  // four places but end as a single finding.
  const findings = mismatches
    .slice(0, 20)
    .map(
      ({ deckCode, firstIncorrectAppearance: first, selectedSource }) =>
        `${deckCode}: first wrong at ${first.location} → ${first.functionName} (${selectedSource})`,
    )
  return {
    generatedAt: now.getTime(),
    totalEntries: entries.length,
    totalMismatches: mismatches.length,
    totalCodes: silentByCode.size,
    silence,
    entries,
    topMismatches: mismatches.slice(0, 100),
    focusMatches: mismatches.filter((entry) => FOCUS_CODES.includes(entry.deckCode)),
    summary: withFailedSources(
      `Traced ${entries.length} physical gameplay card entries across ${decks.length} starter decks through ${STARTER_DECKS_FILE} → ${DECK_PARSER_FILE}:parseDeckList() → ${ONE_PIECE_CARDS_FILE}:resolveDeck() → source selection (${override} override / ${backend} backend / ${external} external / ${none} none) → ${BUILD_SIDE_FILE}:buildSide(). ${mismatches.length} entries mismatch their deck label.`,
      silence,
    ),
    findings: distinct(findings),
  }
}
