/*
 * Counts how many cards use each recognized pattern and how those cards are automated, and does
 * the same for clauses that no pattern matched, grouped by a rough verb and noun signature. Both
 * groups go through the same tally type and the same conversion to rows. The resulting rows feed
 * two estimates: computeROI ranks patterns by what an engine could gain, and smartContributions
 * looks at the cards that already have the smart status.
 */
import { Tally } from '@/lib/audits/frame/tally'
import { pctOf } from '@/lib/simulator/attack-log/attack-decision-log'
import type { AuditedCatalog, AuditReport } from '../audited-cards'
import type { AutomationStatus } from '../automation-status'
import { type Difficulty, PATTERN_DIFFICULTY, PATTERN_LABELS } from '../recognizer/patterns'
import { recognizeEffect } from '../recognizer/recognize-effect'

export const AUDIT_STORAGE_KEY = 'dozad_pattern_audit_v1'

/**
 * Cards with the status `supported_keyword` are in `totalCards`, but in none of the five counts by status.
 */
export type PatternAuditRow = {
  patternKey: string
  patternName: string
  totalCards: number
  fully: number
  partial: number
  smart: number
  choice: number
  unsupported: number
  examples: string[]
  difficulty: Difficulty | 'Unknown'
  unrecognized?: true
}

export type PatternAudit = AuditReport & { patterns: PatternAuditRow[]; unrecognized: PatternAuditRow[] }

/**
 * Each key carries a second tally that splits its cards by status.
 */
type PatternTally = Tally<string, { statuses: Tally<AutomationStatus> }>

export function buildPatternAudit({ head, durationMs, cards }: AuditedCatalog): PatternAudit {
  const patterns: PatternTally = new Tally(5)
  const signatures: PatternTally = new Tally(5)
  for (const { effect, label, result } of cards) {
    const countOnce = (tally: PatternTally, keys: string[]) => {
      // The set makes the figures count cards, not clauses: a card with three draw clauses adds
      // one to the draw pattern. It still counts once under every other pattern it has, so the
      // rows overlap and their totals exceed the number of cards.
      for (const key of new Set(keys)) {
        tally.add(key, label, () => ({ statuses: new Tally() })).statuses.add(result.status)
      }
    }
    const { matches, unmatched } = recognizeEffect(effect)
    countOnce(
      patterns,
      matches.map(({ pattern }) => pattern),
    )
    countOnce(signatures, unmatched.map(unrecognizedSignature))
  }
  const unrecognized = toRows(signatures).map((row) => ({ ...row, unrecognized: true as const }))
  return { ...head, durationMs, patterns: toRows(patterns), unrecognized }
}

function toRows(tally: PatternTally): PatternAuditRow[] {
  // A key without a label gets a derived name, as the signature DRAW_CARD becomes
  // UNRECOGNIZED_DRAW_CARD. The statuses `unsupported` and `none` are merged into one count, and
  // `manual` is shown as `choice`.
  return tally.ranked().map(({ key, count, examples, statuses }) => ({
    patternKey: key,
    patternName: PATTERN_LABELS.get(key) ?? `UNRECOGNIZED_${key}`,
    totalCards: count,
    fully: statuses.countOf('fully'),
    partial: statuses.countOf('partial'),
    smart: statuses.countOf('smart'),
    choice: statuses.countOf('manual'),
    unsupported: statuses.countOf('unsupported') + statuses.countOf('none'),
    examples,
    difficulty: PATTERN_DIFFICULTY.get(key) ?? 'Unknown',
  }))
}

/** The first verb in this list wins, wherever it is in the clause. */
const VERBS =
  `draw search look ko knock trash play rest attach give gain add reveal place put shuffle return bottom
  cannot can't activate set discard banish`
    .split(/\s+/)
    .map((verb) => ({ verb, pattern: new RegExp(String.raw`\b${verb}\b`) }))

/**
 * Here the noun that comes first in the clause wins, not the first in the list. There are no word
 * boundaries, so plurals match, too.
 */
const NOUN = /card|character|leader|don|life|deck|trash|hand|stage|event|opponent/

/**
 * For example, "Trash 1 card from your hand, then draw 1 card" gives DRAW_CARD: "draw" precedes
 * "trash" in the list of verbs, and "card" is the first noun in the text. A clause with neither
 * gives OTHER_?.
 */
export function unrecognizedSignature(clause: string): string {
  const lowered = clause.toLowerCase()
  const verb = VERBS.find(({ pattern }) => pattern.test(lowered))?.verb ?? 'other'
  return `${verb}_${NOUN.exec(lowered)?.[0] ?? '?'}`.toUpperCase()
}

export type RoiRow = {
  patternKey: string
  patternName: string
  cardsUnlocked: number
  score: number
  coverageGain: number
  suggestedEngine: string
}

/**
 * The cards that an engine for this pattern could newly automate. Partial and smart cards don't
 * count as unlocked.
 */
export const cardsUnlockedBy = (row: PatternAuditRow) => row.choice + row.unsupported

/** Ranks the patterns by how much an engine for each would gain, best first. */
export function computeROI(rows: PatternAuditRow[]): RoiRow[] {
  // Adds up rows, so a card with two patterns weighs twice. Smart cards aren't part of this base.
  const total = rows.reduce((sum, row) => sum + row.fully + row.partial + cardsUnlockedBy(row), 0)
  return rows
    .map((row) => {
      const { patternKey, patternName } = row
      const cardsUnlocked = cardsUnlockedBy(row)
      // Weights the gain by how widespread the pattern is: 30 unlocked cards out of 50 score 1500,
      // while 30 out of 30 score only 900.
      const score = cardsUnlocked * row.totalCards
      const coverageGain = pctOf(cardsUnlocked, total)
      return {
        patternKey,
        patternName,
        cardsUnlocked,
        score,
        coverageGain,
        suggestedEngine: `${patternName}_ENGINE`,
      }
    })
    .filter(({ cardsUnlocked }) => cardsUnlocked > 0)
    .sort((a, b) => b.score - a.score)
}

/**
 * Also serves as the filter: patterns without an entry here are left out of the estimate.
 */
const SMART_CONTRIB_LABELS = new Map([
  ['koTarget', 'KO_COST'],
  ['restCharacter', 'REST_TARGET'],
  ['bottomDeckTarget', 'BOTTOM_DECK'],
  ['searchDeck', 'SEARCH_DECK'],
  ['trashFromHand', 'TRASH_FROM_HAND'],
  ['playFromTrash', 'PLAY_FROM_TRASH'],
])

/** Estimates how much coverage comes from choosing a target automatically when there is only one. */
export function smartContributions({ patterns, cardsScanned }: PatternAudit) {
  // Each smart card counts as three quarters of a card, so 40 of them in a scan of 600 are rated
  // as 30 of 600. The lower bound of 1 keeps an empty scan from dividing by zero.
  const gainOf = (moved: number) => pctOf(moved * 0.75, Math.max(1, cardsScanned))
  const rows = patterns
    .filter(({ patternKey }) => SMART_CONTRIB_LABELS.has(patternKey))
    .map((row) => ({ ...row, label: SMART_CONTRIB_LABELS.get(row.patternKey), gain: gainOf(row.smart) }))
    .sort((a, b) => b.smart - a.smart)
  // A card that has two of the listed patterns is counted in both rows, and so twice in this
  // total.
  const totalMoved = rows.reduce((sum, { smart }) => sum + smart, 0)
  return { rows, totalMoved, totalGain: gainOf(totalMoved) }
}
