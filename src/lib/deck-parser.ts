export type DeckListEntry = { name: string; qty: number }

export type ParsedDeckList = {
  /** Every entry's name, repeated as often as its quantity says. */
  cards: string[]
  /** One entry for each distinct name, in the order of the list. */
  entries: DeckListEntry[]
  /** Lines that held no card: headings and bare bullets. */
  skipped: number
}

const MAX_LINE_QTY = 99

/** A heading without its numbers and marks: "Characters (42)", "== Main Deck ==", "Events x8", "Total: 50 cards". */
const HEADING =
  /^(?:(?:(?:leader|character|event|stage)s?|(?:(?:main|side|don(?:!!)?) ?)?deck(?: ?list)?|(?:main|side)(?:board)?|don|total)(?: cards?)?|cards)(?: x)?$/i

const REGULAR_CODE = '[A-Z]{2,4}\\d{2,3}-\\d{2,4}'
const PROMO_CODE = '[A-Z]{1,2}-\\d{3,4}'
const GLUED_CODE = '[A-Z]{2,4}\\d{5}'
const CODE_SHAPES = [REGULAR_CODE, PROMO_CODE, GLUED_CODE]

/** "4xOP13-002", "4 OP13-002" or "OP13-002", and nothing else on the line. */
const CODE_LINES = CODE_SHAPES.map((code) => new RegExp(`^(?:(\\d+)(?:\\s*[x×]\\s*|\\s+))?(${code})$`, 'i'))

/** Capital letters only, so that a name such as "Zoro10-20" is not taken for a code. */
const CODES_ANYWHERE = CODE_SHAPES.map((code) => new RegExp(code))

/** A name may stand between the two: "4x Nami (OP01-016)". The "1." of a numbered list is no quantity. */
const QTY_BEFORE_CODE = /^[([]?(?:(\d+)(?:\s*[x×]|[^\w.]|$)|[x×]\s*(\d+)(?:\W|$))/i
/** "OP01-016 x4 Nami", "OP01-016 (4)", "OP01-016,4": right behind the code. A bare number has to end the line. */
const QTY_AFTER_CODE = /^(?:_P\d+\b)?[\s()[\],;:=]*(?:(\d+)\s*[x×]?[)\]]?$|[x×]\s*(\d+)\b)/i

const QTY_THEN_NAME = [/^(\d+)\s*[x×]?\s+(.+)$/i, /^[x×]\s*(\d+)\s+(.+)$/i]
const NAME_THEN_QTY = /^(.+?)\s+[x×]\s*(\d+)$/i

/** Reads a deck list pasted from anywhere: tournament sites, chats, exports of other tools. */
export function parseDeckList(text: string): ParsedDeckList {
  // Websites and phones print other dashes than a keyboard has.
  const lines = joinSpacedCodes(text.replace(/[‐‑‒–−]/g, '-'))
    .split('\n')
    .map((line) => line.replace(/\s+/g, ' ').trim())
    .filter((line) => line !== '')

  const entries = new Map<string, DeckListEntry>()
  let skipped = 0
  for (const line of lines) {
    const parsed = parseLine(line)
    if (!parsed) {
      skipped += 1
      continue
    }
    const key = parsed.name.toLowerCase()
    const entry = entries.get(key)
    if (entry) entry.qty += parsed.qty
    else entries.set(key, parsed)
  }

  return {
    cards: [...entries.values()].flatMap(({ name, qty }) => Array<string>(qty).fill(name)),
    entries: [...entries.values()],
    skipped,
  }
}

/** Writes a code such as "OP13 002" or "OP 13 002" as "OP13-002". */
function joinSpacedCodes(text: string): string {
  return text.replace(/\b([A-Z]{2,4})\s*(\d{2,3})\s+(\d{2,4})\b/gi, '$1$2-$3')
}

function parseLine(line: string): DeckListEntry | null {
  const content = line.replace(/^[-•*,]\s*/, '')
  const words = content.replace(/[^\p{L}!]+/gu, ' ').trim()
  if (words === '' || HEADING.test(words)) return null
  return parseCodeLine(content) ?? parseLineWithCode(content) ?? parseNameLine(content)
}

function parseCodeLine(line: string): DeckListEntry | null {
  for (const shape of CODE_LINES) {
    const match = shape.exec(line)
    if (match) return toEntry(match[2]!, match[1])
  }
  return null
}

function parseLineWithCode(line: string): DeckListEntry | null {
  for (const shape of CODES_ANYWHERE) {
    const match = shape.exec(line)
    if (!match) continue
    const before = QTY_BEFORE_CODE.exec(line.slice(0, match.index).trim())
    const after = QTY_AFTER_CODE.exec(line.slice(match.index + match[0].length).trim())
    const qty = before ?? after
    return toEntry(match[0], qty?.[1] ?? qty?.[2])
  }
  return null
}

function parseNameLine(line: string): DeckListEntry {
  for (const shape of QTY_THEN_NAME) {
    const match = shape.exec(line)
    if (match) return toEntry(match[2]!, match[1])
  }
  const match = NAME_THEN_QTY.exec(line)
  return match ? toEntry(match[1]!, match[2]) : toEntry(line, undefined)
}

function toEntry(name: string, digits: string | undefined): DeckListEntry {
  const qty = digits === undefined ? 1 : Number(digits)
  return { name: normalizeCardCode(name), qty: Math.min(Math.max(qty, 1), MAX_LINE_QTY) }
}

/**
 * Brings a code into the form printed on cards ("OP1-2" becomes "OP01-002") and leaves a card name alone.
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

/** The first card code that stands as a word of its own, as it is written but in capitals. */
export function extractCode(text: string): string | null {
  const upper = text.toUpperCase()
  const match = /\b[A-Z]{2,4}\d{2,3}-\d{2,4}\b/.exec(upper) ?? /\b[A-Z]{1,4}-\d{3,4}\b/.exec(upper)
  return match?.[0] ?? null
}
