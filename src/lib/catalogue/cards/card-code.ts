const SET = /(OP|ST|EB|PRB|GD|[A-Z]{2,4}(?=\d\d-\d{3}))[- ]?0*(\d{1,2})/.source
/**
 * Words that mark the number before them as a count. With `COUNT`, they keep "OP05 1x", "OP05 9/10", "OP05
 * 500" and "OP09 3rd Anniversary" from being read as card codes.
 */
const UNIT =
  /x|st|nd|rd|th|of|pcs?|pieces?|cop(?:y|ies)|cards?|packs?|boosters?|box(?:es)?|sets?|left|available|each|cost|hrs?|k|php|pesos?/
    .source
const COUNT = `[1-9]\\d?(?: ?(?:${UNIT})\\b|[%/]|[.,]\\d)|1\\d\\d ?(?:%|php|pesos?)|[2-9]\\d\\d`
const GAP = `(?:-|(?<=[A-Z]\\d\\d)(?=\\d{3})|(?: -? ?|- )(?!${COUNT}))`
const PRINTED_CODE = new RegExp(`(?<![a-z\\d])(?:${SET}${GAP}|P(?:-| (?=0)))0*(\\d{1,3})(?!\\d)`, 'i')

/**
 * Finds the code printed on a One Piece or Gundam card, in various spellings: "op-01 016" and "OP01-016_P1"
 * are OP01-016. The database function private.card_code applies the same rule to listings.
 */
export function readCardCode(text: string | null | undefined): string | null {
  const [found, set, setNumber = '', number = ''] = PRINTED_CODE.exec(text ?? '') ?? []
  if (!found) return null
  return `${set ? set.toUpperCase() + setNumber.padStart(2, '0') : 'P'}-${number.padStart(3, '0')}`
}

const SPACED_SET = /\b(op|st|eb|prb|gd)[- ]?([1-9]|\d\d)(?![a-z\d]|\/\d)/gi
const JOINED_CODE = /\b((?:op|st|eb|prb|gd)\d\d(?=\d{1,3}\b)|[a-z]{2,4}\d\d(?=\d{3}\b))/gi

/**
 * Writes the codes in a search as listings contain them, with set and number as separate words: "op01016"
 * becomes "op01-016", also when unfinished, and "OP5" and "OP-05" become "OP05".
 */
export const separateCodes = (text: string) =>
  text
    .replace(SPACED_SET, (_, set: string, number: string) => set + number.padStart(2, '0'))
    .replace(JOINED_CODE, '$1-')

/**
 * Removes the letters before the size of a gallery subset, which cards have but catalogues lack: GG44/GG70
 * becomes GG44/70.
 */
export const shortenGallery = (text: string) => text.replace(/\b((?:tg|gg|sv|rc|h)\d+\s*\/\s*)[a-z]+/gi, '$1')

/**
 * Matches the grade of a slab: "psa 10" or "BGS-9.5", but nothing in "psa 151", "psa 4/102" or "psa 9 or 10".
 */
export const GRADE = /\b(psa|bgs|cgc|sgc)[\s-]*(10|\d(?:\.5)?)(?![\w+]|[./-]\d| or \d| ?\/)/gi

/** Returns the ways in which texts write each grade of a search: "PSA 10", "PSA10" or "PSA GEM MT 10". */
export const gradesToFind = (search: string) =>
  Array.from(search.matchAll(GRADE), ([, grader, grade = '']) =>
    [' ', '', ' gem mint ', ' gem mt ', ' pristine ', ' mint ', ' nm mt ', ' nm ', ' ex mt '].map(
      (gap) => ` ${grader}${gap}${grade.replace('.', ' ')}`,
    ),
  )
