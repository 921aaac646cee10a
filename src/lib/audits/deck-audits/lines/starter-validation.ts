/*
 * Grades each raw line of the starter decks as VALID, WARNING or INVALID and gives it a score from
 * 0 to 100. Loading parses each line, looks up its card and collects its problems; building then
 * derives status, score and messages from those problems alone. The same `sumUp` serves a single
 * deck and the whole audit. Unlike a check that stops at the first problem, an entry here keeps
 * all of them.
 */
import type { StarterDeck } from '@/data/starter-decks'
import { countWhere } from '@/lib/base/count-where'
import { sumOf } from '@/lib/base/sum-of'
import { type DeckRun, mapSequentially } from '../map-sequentially'
import { type AuthoritativeCardInfo, lookupCardAuthoritative, withFailedSources } from '../query-sources'
import { isDeclaredLeaderOf, parseStarterLine, rawLinesOf } from '../starter-lines'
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

export const STARTER_VALIDATION_STORAGE_KEY = 'dozad_starter_deck_validation_v1'

export type StarterValidationAudit = ReturnType<typeof buildStarterValidation>
type StarterValidationStatus = 'VALID' | 'WARNING' | 'INVALID'
export type StarterValidationEntry = ReturnType<typeof toEntry>
type Problem = LineProblem | 'unparseable'
type CheckedDecks = Awaited<ReturnType<typeof loadStarterValidation>>

/**
 * The highest score a line can still reach with each problem. The lowest cap wins: a line with
 * `name_mismatch` (40) and `leader_slot_mismatch` (10) scores 10.
 */
const SCORE_CAPS: Record<Problem, number> = {
  unparseable: 0,
  unanswered: 0,
  unresolved: 0,
  leader_slot_mismatch: 10,
  leader_in_main: 0,
  name_mismatch: 40,
}

/**
 * Takes the place of a lookup for a line that can't be parsed. Its fields let `toEntry` treat such
 * a line like the others, and the empty `silent` list reports no failed source for a lookup that
 * was never made.
 */
const NO_CARD: AuthoritativeCardInfo = { name: null, type: null, color: null, source: 'none', silent: [] }

export function loadStarterValidation(run: DeckRun) {
  return mapSequentially(run, run.decks, async (deck) => ({
    deck,
    lines: await mapSequentially(run, rawLinesOf(deck), async (rawLine) => {
      const line = parseStarterLine(rawLine)
      const card = line ? await lookupCardAuthoritative(line.code) : NO_CARD
      const problems: Problem[] = line ? checkLine(deck, line, card) : ['unparseable']
      // An unparseable line stays in the report with quantity 0, an empty code and its whole text
      // as the label, so the number of entries equals the number of raw lines.
      return { rawLine, line: line ?? { qty: 0, code: '', label: rawLine }, card, problems }
    }),
  }))
}

function grade(problems: Problem[]): StarterValidationStatus {
  // This check has to come first, because `every` is true for an empty list and would turn a line
  // without problems into a WARNING.
  if (problems.length === 0) return 'VALID'
  // One problem of another kind is enough for INVALID, even next to a name mismatch.
  return problems.every((problem) => problem === 'name_mismatch' || problem === 'unanswered')
    ? 'WARNING'
    : 'INVALID'
}

function toEntry(
  deck: StarterDeck,
  { rawLine, line, card, problems }: CheckedDecks[number]['lines'][number],
) {
  const issues: Record<Problem, string> = {
    unparseable: "Line does not match expected '<qty> <code> <name>' format.",
    unanswered: describeNoAnswer(card),
    unresolved: `Code ${line.code} not found in backend or external DOZAD API.`,
    leader_slot_mismatch: `Declared leader code resolves as ${typeOrUnknown(card)}, not LEADER.`,
    leader_in_main: `Code is a LEADER ("${card.name}") used inside the main deck.`,
    name_mismatch: describeNameMismatch(line, card),
  }
  // The empty code of an unparseable line is ruled out before the comparison with the declared
  // leader. The score starts at 100, which is what remains when there are no problems to cap it.
  return {
    rawLine,
    qty: line.qty,
    code: line.code,
    deckLabel: line.label,
    ...apiFields(card),
    isDeclaredLeader: line.code !== '' && isDeclaredLeaderOf(deck, line.code),
    isGraded: !problems.includes('unanswered'),
    status: grade(problems),
    score: Math.min(100, ...problems.map((problem) => SCORE_CAPS[problem])),
    issues: problems.map((problem) => issues[problem]),
  }
}

function sumUp(entries: StarterValidationEntry[]) {
  const count = (wanted: StarterValidationStatus) => countWhere(entries, ({ status }) => status === wanted)
  // Unanswered lines count as warnings but stay out of the average, since a silent source says
  // nothing about the deck. Scores of 100 and 40 plus one unanswered line give 140 / 2 = 70, not
  // 47. If no line is graded, the divisor 1 avoids a division by zero and the score is 0.
  const graded = entries.filter((entry) => entry.isGraded)
  const score = Math.round(sumOf(graded, (entry) => entry.score) / (graded.length || 1))
  return { valid: count('VALID'), warning: count('WARNING'), invalid: count('INVALID'), score }
}

export function buildStarterValidation(checked: CheckedDecks, now: Date) {
  const decks = checked.map(({ deck, lines }) => {
    const entries = lines.map((line) => toEntry(deck, line))
    const { valid, warning, invalid, score } = sumUp(entries)
    return {
      ...nameDeckAndLeader(deck),
      entries,
      validCount: valid,
      warningCount: warning,
      invalidCount: invalid,
      deckScore: score,
    }
  })
  // Problems are counted on the loaded lines because the entries hold only messages. A line with
  // two problems adds to both of their totals, so these totals may exceed the number of faulty
  // lines.
  const lines = checked.flatMap((deck) => deck.lines)
  const count = (problem: Problem) => countWhere(lines, ({ problems }) => problems.includes(problem))
  // The overall score averages entries, not deck scores, so longer decks weigh more. One line at
  // 100 in one deck and three at 40 in another give 220 / 4 = 55, while the mean of the deck
  // scores would be 70.
  const { valid, warning, invalid, score } = sumUp(decks.flatMap((deck) => deck.entries))
  const silence = describeFailedLookups(lines)
  return {
    generatedAt: now.getTime(),
    decks,
    totalEntries: lines.length,
    totalValid: valid,
    totalWarning: warning,
    totalInvalid: invalid,
    totalLeaderInMain: count('leader_in_main'),
    totalNameMismatch: count('name_mismatch'),
    totalUnresolved: count('unresolved'),
    totalUnparseable: count('unparseable'),
    overallScore: score,
    silence,
    summary: withFailedSources(
      `Validated ${lines.length} entries across ${decks.length} starter decks. VALID ${valid} · WARNING ${warning} · INVALID ${invalid}. LEADER-in-main ${count('leader_in_main')} · name mismatch ${count('name_mismatch')} · unresolved ${count('unresolved')} · unparseable ${count('unparseable')}. Overall score ${score}/100. No files modified.`,
      silence,
    ),
  }
}
