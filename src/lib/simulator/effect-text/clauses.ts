import { trimFullStops } from '@/lib/simulator/effect-text/phrases'

/**
 * Splits the text of a timing into clauses. A full stop alone doesn't split: "Draw 2 cards. Trash 1 card"
 * stays one clause.
 *
 * No pattern starts with a run of white space (`\s+`), since matching would then take quadratic time. The
 * pieces are trimmed afterwards instead.
 */
export function splitClauses(body: string): string[] {
  return (
    body
      .replace(/\.\s+(?:and\s+then|after\s+that|then|also)\s*,?\s+/gi, '; ')
      .replace(/,\s+(?:and\s+then|after\s+that|then)\s+/gi, '; ')
      // A cost paid from a zone: "Trash 1 card from your hand: Draw …". Case-sensitive: the effect starts
      // with a capital
      .replace(/(\)|\b(?:hand|deck|trash|order|area))\s*:\s+(?=[A-Z(])/g, '$1 ; ')
      .replace(
        /\sand\s+(?=(?:draw|trash|discard|rest|reveal|look|attach|play|set|K\.?O\.?)\s+(?:up\s+to\s+)?(?:\d+|an?|one|two|three)\b)/gi,
        '; ',
      )
      .split(/;\s*|\s(?:and\s+then|after\s+that|then|also)\s+/i)
      .map(trimFullStops)
      .filter((clause) => clause !== '')
  )
}
