import { collapseSpaces, GAP, phrase, UP_TO } from '@/lib/simulator/effect-text/phrases'

const LOOK_COUNT = String.raw`(?:\d+|one|two|three|four|five|six|seven)`
const LOOK_AT_DECK = phrase`look at (?:${LOOK_COUNT} cards? from the top of your deck|the top ${LOOK_COUNT} cards? of your deck)$`
const ADD_REVEALED = phrase`^reveal ${UP_TO}(?:\d+|one|two|three|four|five) .*add (?:it|them) to your hand`
const PLACE_REST = phrase`^(?:place|put|trash|shuffle|return) (?:the rest|the remaining|all other cards?|the other cards?)\b`

const CHOOSE_TWO = phrase`^choose up to \d+.${GAP}and up to \d+.${GAP}from your trash\b`
const PLAY_BOTH = phrase`^play \d+ card\b.*and play the other card (?:rested|active)`

const PEEK_LIFE = phrase`^look at ${UP_TO}\d+ cards? from the top of .*life cards?`
const ADD_PEEKED = phrase`^(?:then,? )?add (?:this|that|it) (?:card )?to your hand\b`

/**
 * Joins clauses that only make sense together: a deck search, playing two chosen cards, and looking at Life.
 */
export function foldSearchSequence(clauses: string[]): string[] {
  return foldPeekLife(foldMultiRecruit(fold(clauses, LOOK_AT_DECK, ADD_REVEALED, PLACE_REST)))
}

export function foldMultiRecruit(clauses: string[]): string[] {
  return fold(clauses, CHOOSE_TWO, PLAY_BOTH)
}

export function foldPeekLife(clauses: string[]): string[] {
  return fold(clauses, PEEK_LIFE, ADD_PEEKED)
}

/**
 * Joins each clause that matches `first` with the next if that matches `second`, and with a third if that
 * matches `last`.
 */
function fold(clauses: string[], first: RegExp, second: RegExp, last?: RegExp): string[] {
  const words = clauses.map(collapseSpaces)
  const fits = (pattern: RegExp | undefined, i: number) => pattern?.test(words[i] ?? '')
  const folded: string[] = []
  for (let i = 0; i < clauses.length; ) {
    const length = !fits(first, i) || !fits(second, i + 1) ? 1 : fits(last, i + 2) ? 3 : 2
    folded.push(clauses.slice(i, i + length).join('; '))
    i += length
  }
  return folded
}
