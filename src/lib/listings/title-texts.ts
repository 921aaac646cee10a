import {
  DROPPED_LANGUAGE_WORDS,
  DROPPED_PRINT_WORDS,
  type TitleGame,
  type TitleLanguage,
} from '@/data/title-hints'
import { capitalize } from '@/lib/base/capitalize'
import { CARD_NUMBER, ONE_PIECE_SET_CODE, type TitleSuggestion } from './title-parser'

const GAME_NAMES: Record<TitleGame, string> = {
  pokemon: 'Pokémon',
  one_piece: 'One Piece',
  mtg: 'Magic',
  lorcana: 'Lorcana',
  gundam: 'Gundam',
  weiss_schwarz: 'Weiss',
  union_arena: 'Union Arena',
}

/** The languages' names, and their marks in titles. A title without a mark means English. */
const LANGUAGE_TEXTS: Record<TitleLanguage, { name: string; mark?: string }> = {
  english: { name: 'English' },
  japanese: { name: 'Japanese', mark: 'JP' },
  korean: { name: 'Korean', mark: 'KR' },
  chinese_simplified: { name: 'Chinese (S)', mark: 'CN-S' },
  chinese_traditional: { name: 'Chinese (T)', mark: 'CN-T' },
  asian_english: { name: 'Asian English', mark: 'ASIA-EN' },
}

/** Returns the text after "Detected:"; empty if nothing was recognised. */
export function summarizeSuggestion(suggestion: TitleSuggestion): string {
  const { game, rarity, language } = suggestion
  return [
    game && GAME_NAMES[game],
    rarity,
    language && LANGUAGE_TEXTS[language].name,
    ...setAndNumber(suggestion),
  ]
    .filter(Boolean)
    .join(' • ')
}

const DROPPED = new RegExp(
  [
    ONE_PIECE_SET_CODE.source,
    CARD_NUMBER.source,
    `\\b(?:${DROPPED_LANGUAGE_WORDS.join('|')})\\b`,
    `\\b(?:${DROPPED_PRINT_WORDS.join('|')})\\b`,
  ].join('|'),
  'gi',
)

const MARKS = Object.values(LANGUAGE_TEXTS).flatMap(({ mark }) => mark ?? [])
/** Matches titles that were proposed before or are written like that. Another proposal would garble them. */
const PROPOSED = new RegExp(`\\s—\\s|\\((?:${MARKS.join('|')})\\)$`, 'i')

/**
 * Proposes "Shanks — Manga Rare · OP01 (JP)" for "Manga Shanks OP01 JP": the name, then what was recognised.
 * Returns `null` if the title contains no name or is already written this way.
 */
export function buildCanonicalTitle(raw: string, suggestion: TitleSuggestion): string | null {
  const words = collapse(raw.replace(DROPPED, ' ').replace(/\(\s*\)/g, ' ')).toLowerCase()
  if (!words || PROPOSED.test(raw.trim())) return null

  const name = words.split(' ').map(capitalizeWord).join(' ')
  const facts = [suggestion.rarity, ...setAndNumber(suggestion)].filter(Boolean).join(' · ')
  const mark = suggestion.language && LANGUAGE_TEXTS[suggestion.language].mark
  const proposal = name + (facts && ` — ${facts}`) + (mark ? ` (${mark})` : '')

  return collapse(proposal).toLowerCase() === collapse(raw).toLowerCase() ? null : proposal
}

function setAndNumber({ setCode, setName, cardNumber }: TitleSuggestion) {
  return [setCode ?? setName, cardNumber && `#${cardNumber}`]
}

/** Capitalizes a word. Words of one or two letters, such as "ex" or "V", are written in capitals. */
function capitalizeWord(word: string): string {
  return word.length <= 2 ? word.toUpperCase() : capitalize(word)
}

function collapse(text: string): string {
  return text.replace(/\s+/g, ' ').trim()
}
