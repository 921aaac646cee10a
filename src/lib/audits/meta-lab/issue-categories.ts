/*
 * Sorts an effect block that has an issue into a category with a problem text, and gives a
 * suggested fix for each category. The checks run in a fixed order and the first match wins, so
 * moving one changes the results. `IssueCategory` comes from the keys of the table of fixes, so a
 * new category can't lack a fix.
 */
import type { EffectTiming } from '@/lib/simulator/effect-text/timing'

const SUGGESTED_FIXES = {
  'Effect automation': 'Add parser pattern + step kind',
  Targeting: 'Extend target filter parser',
  Timing: 'Implement timing block handler',
  'AI decision': 'AI decision heuristic',
}

export type IssueCategory = keyof typeof SUGGESTED_FIXES

export const suggestedFix = (category: IssueCategory) => SUGGESTED_FIXES[category]

/** Chooses an issue's category by the card's whole text, not only by the block that has the issue. */
export function categorizeIssue(effectText: string, timing: EffectTiming, hasAnyParsedStep: boolean) {
  const issue = (category: IssueCategory, problem: string) => ({ category, problem })
  if (timing === 'Trigger') return issue('Timing', 'Trigger timing block not automated by resolver.')
  if (hasAnyParsedStep && /your opponent's|choose|select|up to/i.test(effectText)) {
    return issue('Targeting', 'Targeting / selection clause partially recognized.')
  }
  if (/look at|reveal/i.test(effectText)) return issue('AI decision', 'Reveal/look decision not modeled.')
  if (/rush|double attack|banish/i.test(effectText)) {
    return issue('Effect automation', 'Keyword grant not automated.')
  }
  // Timing headers are searched too: "[On K.O.] Dance." matches `k.o.`, though its action is not
  // one of these.
  if (/k\.o\.|ko |trash|draw/i.test(effectText)) {
    return issue('Effect automation', 'Action clause not matched by any pattern.')
  }
  return issue('Effect automation', 'No parser pattern matched this clause.')
}
