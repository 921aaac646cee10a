// Recognises effect texts roughly, by their wording, and only for the audits. Games and the cards' statuses
// depend on the simulator's parser, which has a splitter and a pattern table of the same names.
import { type ActionParams, PATTERNS, parseN } from './patterns'

export type EffectAction = { action: string; params: ActionParams }
export type PatternMatch = { pattern: string; clause: string; actions: EffectAction[] }
export type EffectRecognition = { actions: EffectAction[]; matches: PatternMatch[]; unmatched: string[] }

const TIMING_LABEL =
  /\[(?:On Play|When Attacking|End of Your (?:Opponent'?s )?Turn|Trigger|Activate\s*:\s*(?:Main|Battle)|On Block|On K\.?O\.?|Main|Counter|Once Per Turn)\]/gi

/** Ignores periods after a capital letter, which belong to "K.O.". */
const CLAUSE_END = /(?:;|(?<![A-Z])\.)+(?=\s|$)/

export function splitClauses(text: string): string[] {
  return text
    .replace(TIMING_LABEL, ' ')
    .split(CLAUSE_END)
    .map((piece) => piece.replace(/\s+/g, ' ').trim())
    .filter(Boolean)
}

export function matchClause(clause: string): PatternMatch | undefined {
  for (const { name, wording, also, params } of PATTERNS) {
    const found = wording.exec(clause)
    if (!found || (also && !also.test(clause))) continue
    const count = parseN(found.slice(1).find(Boolean))
    return { pattern: name, clause, actions: [{ action: name, params: params(count, clause) }] }
  }
}

export function recognizeEffect(text: string): EffectRecognition {
  const matches: PatternMatch[] = []
  const unmatched: string[] = []
  for (const clause of splitClauses(text)) {
    const match = matchClause(clause)
    if (match) matches.push(match)
    else unmatched.push(clause)
  }
  return { actions: matches.flatMap(({ actions }) => actions), matches, unmatched }
}
