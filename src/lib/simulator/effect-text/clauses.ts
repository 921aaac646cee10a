import { trimFullStops } from '@/lib/simulator/effect-text/phrases'

/**
 * Cuts the text of a timing into clauses. A full stop alone doesn't cut: "Draw 2 cards. Trash 1 card" is read as one.
 *
 * White space is asked for as one character before a word and trimmed off the pieces afterwards: a run of it there
 * would be scanned again from each of its blanks.
 */
export function splitClauses(body: string): string[] {
  return (
    body
      .replace(/\.\s+(?:and\s+then|after\s+that|then|also)\s*,?\s+/gi, '; ')
      .replace(/,\s+(?:and\s+then|after\s+that|then)\s+/gi, '; ')
      // A cost that was paid from a zone, "Trash 1 card from your hand: Draw …", in the letter case of the cards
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
