import { toHalfWidth } from '@/lib/yuyutei-shared'

/** How the list pages of one game write their rarity headers and card codes. */
export type PageGrammar = {
  /**
   * The forms of a header. `opening` matches the start of its opening tag, `rest` everything from that tag's
   * ">" on.
   */
  headerForms: { opening: RegExp; rest: RegExp }[]
  /** Returns the section for a header's label, or null if the label isn't a rarity of the game. */
  normalizeSection: (label: string) => string | null
  /** Matches the card code at the start of an alt text, with the white space around it. */
  leadingCode: RegExp
}

const ONE_PIECE_SECTIONS = 'P-SEC SEC P-SR SR P-R R P-UC UC P-C C P-L L SP TR P-P P'.split(' ')
const GUNDAM_SECTIONS = ['C', 'C+', 'C++', 'U', 'U+', 'R', 'R+', 'LR', 'LR+', 'LR++', 'SP']

export const ONE_PIECE_PAGES: PageGrammar = {
  headerForms: [
    { opening: /<span/i, rest: />\s*([a-z][a-z0-9-]{0,10})\s*<\/span>\s*Card\s*List/gi },
    { opening: /<h[1-6]/i, rest: />\s*([a-z][a-z0-9-]{0,10})\s*<\/h[1-6]>/gi },
  ],
  normalizeSection: (label) => (ONE_PIECE_SECTIONS.includes(label) ? label : null),
  leadingCode: /^\s*((?:(?:OP|EB|ST|PRB)\d{2}|P)-\d{3})\s+/,
}

export const GUNDAM_PAGES: PageGrammar = {
  headerForms: [{ opening: /<span/, rest: />\s*([A-Z][A-Z0-9+-]{0,10})\s*<\/span>\s*Card\s*List/g }],
  normalizeSection: classifyGundamRarity,
  leadingCode: /^\s*((?:(?:GD|ST|EB)\d{2}|P)-\d{3})\s+/,
}

export function classifyGundamRarity(label: string): string | null {
  const section = toHalfWidth(label)
    .replace(/\(?\s*パラレル\s*\)?/g, '')
    .trim()
    .toUpperCase()
  return GUNDAM_SECTIONS.includes(section) ? section : null
}

export const isParallelMarker = (text: string | null) => /パラレル|\bparallel\b/i.test(text ?? '')
