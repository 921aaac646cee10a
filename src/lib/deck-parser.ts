import { CODE_SHAPES, COPIES, findCodes, splitListLines } from './decks/list-lines'

export type DeckListEntry = { name: string; qty: number }

export type ParsedDeckList = {
  /** Every entry's name, repeated as often as its quantity says. */
  cards: string[]
  /** One entry for each distinct name, in the order of the list. */
  entries: DeckListEntry[]
  /** Number of lines without a card: headings and bare bullets. */
  skipped: number
  /**
   * Lines of which the parser may have missed a part, if any: "OP01-016 Nami (4)", "4 OP01-016 or OP01-025".
   */
  unclear?: string[]
}

export type DeckListLine = {
  text: string
  /** `null` for headings and bare bullets. */
  entry: DeckListEntry | null
  isUnclear?: boolean
}

const MAX_LINE_QTY = 99

/**
 * Matches headings whose numbers and marks were removed: "Characters (42)", "== Main Deck ==", "Events x8",
 * "Total: 50 cards".
 */
const HEADING =
  /^(?:(?:(?:leader|character|event|stage)s?|(?:(?:main|side|don(?:!!)?) ?)?deck(?: ?list)?|(?:main|side)(?:board)?|don|total)(?: cards?)?|cards)(?: x)?$/i

/** Matches the column headings of a spreadsheet: "Quantity,Card Number,Card Name". */
const COLUMNS = /^(?=\D*\b(?:qty|quantity|count|copies)\b)(?=\D*\b(?:card|code|name|number)\b)\D+$/i

/** Matches a line number: "13) " or "2. ", and also "1: " or "1 - " if a number of copies follows. */
const LIST_NUMBER = /^#?\d+(?:[.)](?!\d)|(?:: ?| - )(?=\d+ ?[x×]? )) ?/i

/** Matches lines with a code and no name: "4xOP13-002", "4 OP13-002" or "OP13-002". */
const CODE_LINES = CODE_SHAPES.map(
  (code) => new RegExp(`^["'[(]*(?:(\\d+)(?:\\s*[x×]\\s*|\\s+))?(${code})[\\s"'\\]),;.|&]*$`, 'i'),
)

/**
 * Patterns for a code anywhere in a line. They match only capital letters, so that a name such as "Zoro10-20"
 * isn't taken for a code.
 */
const CODES_ANYWHERE = CODE_SHAPES.map((code) => new RegExp(code))

/**
 * The number of copies before the code: "4x Nami (OP01-016)", or after a heading, "Characters (42): 4
 * OP01-016".
 */
const QTY_BEFORE_CODE =
  /^(?:["']?\p{L}[^:]*:)?[^\p{L}\p{Sc}\d#]*(?:(\d+)(?: ?[x×]|[^\w.]|$)|[x×] ?(\d+)(?:\W|$))/iu
/**
 * The number of copies after the code: "OP01-016 x4 Nami", "OP01-016 (4)", "OP01-016,4". A bare number must
 * be at the end of the line; a longer one in brackets, such as (4000), is the card's power.
 */
const QTY_AFTER_CODE =
  /^[^\p{L}\p{Sc}\d#]*(?:[x×] ?(\d+)(?!\p{L})|(\d+) ?[x×](?![\p{L}\d])|(\d{1,2})[^\p{L}\d]*$)/iu
/** "_P1", "(Parallel)" or "[C1] [2000]" directly after the code. */
const REMARKS = /^(?:[_-][PR]\d{1,2}\b)?(?: ?[([][^()[\]]*[)\]])*/i
/** "OP01-016,Nami,4", "OP01-016 Nami x4" or "Nami x4 (OP01-016)", but not "OP01-024 Luffy [DON!! x2]" */
const QTY_AT_END = /[,;|\t] ?["']?([1-4])["']?[ |]*$|[^\p{L}\d][x×] ?([1-4])[^\w\]]*$/iu
/** "3:", "(3)" or "3 -" before the code. This is the line's number if the copies come after the code. */
const MAY_COUNT_LINES = /^[([]?\d+ ?[^\w\s×]/

/** The numbers around the code in "2,OP01-016,4": line number and copies, or copies and cost. */
const TWO_COUNTS = /^\W*([1-4]) ?[^\w\s×][^\w\n]*\n[^\w×]+(?!\1\b)\d{1,2}\W*$/

const QTY_THEN_NAME = [/^(\d+)(?:\s*[x×]?\s+|[x×](?=[A-Z]{2,4}\d\d-))(.+)$/i, /^[x×]\s*(\d+)\s+(.+)$/i]
const NAME_THEN_QTY = /^(.+?)(?:\s+[x×]\s*|\t)(\d+)$/i

/** Reads a deck list pasted from anywhere: tournament sites, chats, exports of other tools. */
export function parseDeckList(text: string): ParsedDeckList {
  const lines = readDeckLines(text)
  const entries = new Map<string, DeckListEntry>()
  for (const { entry } of lines) {
    if (!entry) continue
    const key = entry.name.toLowerCase()
    const known = entries.get(key)
    if (known) known.qty += entry.qty
    else entries.set(key, { ...entry })
  }
  const unclear = lines.filter(({ isUnclear }) => isUnclear).map((line) => line.text)
  return {
    cards: [...entries.values()].flatMap(({ name, qty }) => Array<string>(qty).fill(name)),
    entries: [...entries.values()],
    skipped: lines.filter(({ entry }) => !entry).length,
    ...(unclear.length > 0 && { unclear }),
  }
}

/** Like `parseDeckList`, but line by line. A list on a single line is split into its cards. */
export function readDeckLines(text: string): DeckListLine[] {
  return splitListLines(text).map((line) => ({ text: line, ...parseLine(line) }))
}

type ParsedLine = Omit<DeckListLine, 'text'>

function parseLine(line: string): ParsedLine {
  const content = line.replace(/^[-•*,]\s*/, '').replace(LIST_NUMBER, '')
  const words = content.replace(/[^\p{L}!]+/gu, ' ').trim()
  if (words === '' || HEADING.test(words) || COLUMNS.test(content)) return { entry: null }
  return parseCodeLine(content) ?? parseLineWithCode(content) ?? parseNameLine(content)
}

function parseCodeLine(line: string): ParsedLine | null {
  for (const shape of CODE_LINES) {
    const match = shape.exec(line)
    if (match) return toEntry(match[2]!, match[1])
  }
  return null
}

function parseLineWithCode(line: string): ParsedLine | null {
  for (const shape of CODES_ANYWHERE) {
    const match = shape.exec(line)
    if (!match) continue
    const before = line.slice(0, match.index).trim()
    const behind = line.slice(match.index + match[0].length)
    const qty = findQty(before, behind)
    const isUnclear =
      (qty === undefined && mayHoldQty(`${before} ${behind}`)) ||
      TWO_COUNTS.test(`${before}\n${behind}`) ||
      findCodes(line).some(({ code }) => code !== match[0])
    return { ...toEntry(match[0], qty), ...(isUnclear && { isUnclear }) }
  }
  return null
}

function findQty(before: string, behind: string): string | undefined {
  const read = (shape: RegExp, text: string) => shape.exec(text)?.slice(1).find(Boolean)
  const first = read(QTY_BEFORE_CODE, before)
  if (first && !MAY_COUNT_LINES.test(before)) return first
  return (
    read(QTY_AFTER_CODE, behind) ??
    read(QTY_AFTER_CODE, behind.replace(REMARKS, '')) ??
    first ??
    read(QTY_AT_END, behind) ??
    read(QTY_AT_END, before)
  )
}

/**
 * Whether the text may contain the number of copies. Numbers in brackets are costs and powers, unless an x
 * marks them or they are between 2 and 4.
 */
const mayHoldQty = (text: string) =>
  text.replace(/[([](?! ?[x×]|[2-4][)\]])[^()[\]]*[)\]]/gi, '').search(COPIES) !== -1

function parseNameLine(line: string): ParsedLine {
  for (const shape of QTY_THEN_NAME) {
    const match = shape.exec(line)
    if (match) return toEntry(match[2]!, match[1])
  }
  const match = NAME_THEN_QTY.exec(line)
  if (match) return toEntry(match[1]!, match[2])
  // A lower-case code is read with the number of copies beside it: "(4) op01-016", "op01-016 4". If there is
  // none, the whole line is the name.
  const [found] = findCodes(line)
  const qty = found && findQty(line.slice(0, found.start).trim(), line.slice(found.end))
  const isUnclear = found && !qty && mayHoldQty(line)
  return { ...toEntry(qty ? found.code : line, qty), ...(isUnclear && { isUnclear }) }
}

function toEntry(name: string, digits: string | undefined): ParsedLine {
  const qty = digits === undefined ? 1 : Number(digits)
  return {
    entry: {
      name: normalizeCardCode(name.replace(/\s+/g, ' ')),
      qty: Math.min(Math.max(qty, 1), MAX_LINE_QTY),
    },
  }
}

/**
 * Converts a code to the form printed on cards ("OP1-2" becomes "OP01-002") and returns a card name as it is.
 * The catalogue's function of the same name has other rules; see `dozad-cards`.
 */
export function normalizeCardCode(text: string): string {
  const compact = text.replace(/\s+/g, '').toUpperCase()

  const regular = /^([A-Z]{1,4})-?(\d{1,3})-(\d{1,4})$/.exec(compact)
  if (regular) return `${regular[1]}${regular[2]!.padStart(2, '0')}-${regular[3]!.padStart(3, '0')}`

  const promo = /^([A-Z]{1,2})-(\d{1,4})$/.exec(compact)
  if (promo) return `${promo[1]}-${promo[2]!.padStart(3, '0')}`

  const glued = /^([A-Z]{2,4}\d{2})(\d{3})$/.exec(compact)
  if (glued) return `${glued[1]}-${glued[2]}`

  return text.trim()
}

export function looksLikeCardCode(text: string): boolean {
  return /^(?:[A-Z]{1,4}-?\d{2,3}-\d{3}|[A-Z]{1,2}-\d{3})$/.test(text)
}

/**
 * Returns the first card code that is a separate word, in capitals but otherwise as written. A code like
 * "P-001" counts only if there is none like "OP01-016".
 */
export function extractCode(text: string): string | null {
  const upper = text.toUpperCase()
  const match = /\b[A-Z]{2,4}\d{2,3}-\d{2,4}\b/.exec(upper) ?? /\b[A-Z]{1,4}-\d{3,4}\b/.exec(upper)
  return match?.[0] ?? null
}
