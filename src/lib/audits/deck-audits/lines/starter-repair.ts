/*
 * Checks each line of the starter decks against the card sources and proposes a corrected deck
 * list. `loadStarterRepair` does the waiting: it looks up each card, picks one flag per line and
 * searches for a replacement where one makes sense. `buildStarterRepair` then turns that result
 * into entries, totals and a summary without further lookups, so it needs the loaded data first.
 * The exported types are inferred from these functions, so a field added to `toEntry` also changes
 * the type of the report. The corrected list is only text in the result.
 */
import type { StarterDeck } from '@/data/starter-decks'
import { countWhere } from '@/lib/base/count-where'
import { sumOf } from '@/lib/base/sum-of'
import { upperTrimmed } from '../card-names'
import { type DeckRun, mapSequentially } from '../map-sequentially'
import { lookupCardAuthoritative, withFailedSources } from '../query-sources'
import { isDeclaredLeaderOf, starterLinesOf } from '../starter-lines'
import {
  apiFields,
  checkLine,
  describeFailedLookups,
  describeNameMismatch,
  describeNoAnswer,
  type LineProblem,
  nameDeckAndLeader,
  typeOrUnknown,
} from './line-check'
import { findReplacementCode, NO_SUGGESTION } from './replacement'

export const STARTER_REPAIR_AUDIT_STORAGE_KEY = 'dozad_starter_deck_repair_v1'

export type StarterRepairAudit = ReturnType<typeof buildStarterRepair>
export type StarterRepairFlag = LineProblem | 'ok'
export type StarterRepairEntry = ReturnType<typeof toEntry>
type CheckedDecks = Awaited<ReturnType<typeof loadStarterRepair>>

export function loadStarterRepair(run: DeckRun) {
  return mapSequentially(run, run.decks, async (deck) => {
    // The leader's color is looked up once per deck, before the lines, because the replacement
    // search for each line takes it.
    const { color } = await lookupCardAuthoritative(upperTrimmed(deck.leader_code))
    const lines = await mapSequentially(run, starterLinesOf(deck), async (line) => {
      const card = await lookupCardAuthoritative(line.code)
      // A line can have several problems, but only the first becomes its flag, so the order in
      // which `checkLine` returns them matters here. An empty list means 'ok'.
      const flag = checkLine(deck, line, card).at(0) ?? ('ok' as const)
      // An unanswered line has not been shown to have a wrong code, and a mismatch in the leader
      // slot gets no proposal either, so both skip the search just like a correct line.
      const isReplaceable = !['ok', 'unanswered', 'leader_slot_mismatch'].includes(flag)
      const suggestion = isReplaceable
        ? await findReplacementCode(line.label, color, line.code)
        : NO_SUGGESTION
      return { line, card, flag, suggestion }
    })
    return { deck, lines }
  })
}

function toEntry(deck: StarterDeck, { line, card, flag, suggestion }: CheckedDecks[number]['lines'][number]) {
  // All the messages are built for each entry although one is used, so each expression must cope
  // with a card that has no name or type. The `Record` type makes a new flag without a message a
  // type error.
  const reasons: Record<StarterRepairFlag, string> = {
    unanswered: describeNoAnswer(card),
    unresolved: 'Code not found in backend or external DOZAD API.',
    leader_slot_mismatch: `Declared leader code ${line.code} resolves as ${typeOrUnknown(card)}, not LEADER.`,
    leader_in_main: `Code ${line.code} is a LEADER ("${card.name}") used in the main deck under label "${line.label}".`,
    name_mismatch: describeNameMismatch(line, card),
    ok: 'Code resolves cleanly and matches the deck label.',
  }
  return {
    rawLine: line.rawLine,
    currentCode: line.code,
    currentLabel: line.label,
    ...apiFields(card),
    isDeclaredLeader: isDeclaredLeaderOf(deck, line.code),
    qty: line.qty,
    flag,
    reason: reasons[flag],
    suggestedCode: suggestion.code,
    suggestedName: suggestion.name,
    suggestedType: suggestion.type,
    suggestedColor: suggestion.color,
    confidence: suggestion.confidence,
  }
}

/**
 * The code falls back only when the suggestion is null or undefined, while the names also fall
 * back when empty. Without a suggestion, a line with quantity 4 becomes 4, its current code and
 * the API name, so even an 'ok' line may differ from its raw text.
 */
const correctLine = (entry: StarterRepairEntry) =>
  `${entry.qty} ${entry.suggestedCode ?? entry.currentCode} ${entry.suggestedName || entry.apiName || entry.currentLabel}`

export function buildStarterRepair(checked: CheckedDecks, now: Date) {
  const decks = checked.map(({ deck, lines }) => {
    const entries = lines.map((line) => toEntry(deck, line))
    return {
      ...nameDeckAndLeader(deck),
      rawText: deck.list,
      entries,
      flaggedCount: countWhere(entries, ({ flag }) => flag !== 'ok'),
      correctedList: entries.map(correctLine).join('\n'),
    }
  })
  const entries = decks.flatMap((deck) => deck.entries)
  const count = (wanted: StarterRepairFlag) => countWhere(entries, ({ flag }) => flag === wanted)
  // `totalFlagged` also includes unanswered lines and leader slot mismatches, which have no total
  // of their own. With 10 flagged lines, the three totals below may be 4, 3 and 2.
  const totals = {
    totalEntries: entries.length,
    totalFlagged: sumOf(decks, (deck) => deck.flaggedCount),
    totalLeaderInMain: count('leader_in_main'),
    totalNameMismatch: count('name_mismatch'),
    totalUnresolved: count('unresolved'),
  }
  const silence = describeFailedLookups(checked.flatMap(({ lines }) => lines))
  return {
    generatedAt: now.getTime(),
    decks,
    ...totals,
    silence,
    summary: withFailedSources(
      `Inspected ${entries.length} card entries across ${decks.length} starter decks. Flagged ${totals.totalFlagged} (${totals.totalLeaderInMain} LEADER-typed cards used in main deck, ${totals.totalNameMismatch} label≠API-name mismatches, ${totals.totalUnresolved} unresolved codes). Repair proposals listed per deck. No files modified.`,
      silence,
    ),
  }
}
