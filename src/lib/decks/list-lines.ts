import { isRecord } from '@/lib/base/own-keys'

/** Patterns of card codes, the most specific first: OP13-002, P-001 and OP13002. */
export const CODE_SHAPES = ['[A-Z]{2,4}\\d{2,3}-\\d{2,4}', '[A-Z]{1,2}-\\d{3,4}', '[A-Z]{2,4}\\d{5}']

/**
 * Matches any card code. Codes such as "op01-016" and "Op01-016" must start at a word boundary, so that
 * "Zoro10-200" doesn't match.
 */
const ANY_CODE = new RegExp(`${CODE_SHAPES.join('|')}|\\b(?:[A-Za-z][a-z]{1,2}\\d\\d|p)-\\d{3}(?!\\d)`, 'g')

/** Matches a number of copies: "4", "4x" or "x4" as a separate word. */
export const COPIES = /(?<![\p{L}\d.])(?:[1-9]\d?(?: ?[x×])?|[x×] ?[1-9]\d?)(?![\p{L}\d.])/giu

/**
 * Splits a pasted list into lines of one card each. Keeps tabs, because they separate the columns of a
 * spreadsheet.
 */
export function splitListLines(text: string): string[] {
  const plain = readJson(text)
    // Japanese text often contains full-width characters such as "４" and "（".
    .replace(/[！-～]/g, (char) => char.normalize('NFKC'))
    // Text from websites and phones often contains typographic dashes instead of hyphens.
    .replace(/[‐‑‒–−]/g, '-')
    // "4pcs" and the Japanese "4枚" mean "x4".
    .replace(/(?:(?<![a-z])[x×] ?)?(?<!\d)(\d{1,2}) ?(?:pcs?\b\.?|枚)/gi, 'x$1 ')
  return joinSpacedCodes(plain)
    .split(/[\n\r]/)
    .flatMap((line) => splitCards(line.replace(/[^\S\t]+/g, ' ').replace(/ ?\t\s*/g, '\t')))
    .map((line) => line.trim())
    .filter((line) => line !== '')
}

/** Rewrites codes such as "OP13 002", "OP 13 002" and "OP-13-002" as "OP13-002". */
function joinSpacedCodes(text: string): string {
  return text
    .replace(/\b([A-Z]{2,4})\s*(\d{2,3})\s+(\d{2,4})\b/gi, '$1$2-$3')
    .replace(/\b([A-Z]{2,4})[ -](\d\d-\d{3})\b/gi, '$1$2')
}

/**
 * Turns the JSON that other tools export into lines: ["OP01-001", …], {"OP01-001": 1, …} or
 * [{"id": "OP01-001", "count": 1}, …].
 */
function readJson(text: string): string {
  if (!/^\s*[[{]/.test(text)) return text
  try {
    const [first = '', ...others] = toLines(JSON.parse(text))
    // Some exporters put the deck's title, such as "OP01 Zoro", before the codes.
    const isTitle = !/\d[- ]?\d\d/.test(first) && others[0]?.match(ANY_CODE)
    return (isTitle ? others : [first, ...others]).join('\n')
  } catch {
    return text
  }
}

function toLines(value: unknown): string[] {
  if (Array.isArray(value)) return value.flatMap(toLines)
  if (!isRecord(value)) return typeof value === 'string' ? [value] : []
  const fields = Object.entries(value)
  const isCard = fields.every(
    ([name, field]) => !(name.match(ANY_CODE) || field instanceof Object || String(field).includes('\n')),
  )
  const code = isCard && fields.flatMap(([, field]) => String(field).match(ANY_CODE) ?? [])[0]
  if (code) {
    const copies = fields.find(([name]) => /^(?:qty|quantity|count|copies|amount)$/i.test(name))?.[1]
    return [`${copies ?? 1} ${code}`]
  }
  return fields.flatMap(([name, field]) => {
    if (!name.match(ANY_CODE)) return toLines(field)
    return isRecord(field) ? toLines({ ...field, code: name }) : `${field} ${name}`
  })
}

/** Splits a line such as "1 OP01-001, 4 OP01-016" into its cards. */
function splitCards(line: string): string[] {
  const codes = findCodes(line)
  if (codes.length === 0) return splitNames(line)
  // "4 Nami (OP01-016) …" or "Nami x4 (OP01-016) …"
  const hasCopiesFirst = /^[^\p{L}\d]*(?:\d+(?![\d.)])|[x×] ?\d)|[^\p{L}\d][x×] ?[1-4][^\w:]*$/iu.test(
    line.slice(0, codes[0]?.start),
  )
  const cards: string[] = []
  let start = 0
  let isCounted = hasCopiesFirst
  for (const [place, { code, end }] of codes.slice(0, -1).entries()) {
    const next = codes[place + 1]!
    const between = line.slice(end, next.start)
    const cut = findCut(between, hasCopiesFirst)
    // A line may repeat a card's code in place of its name: "4 OP01-016 OP01-016". If the line has no number
    // of copies, the repeated code is another copy.
    const isName = isCounted && code === next.code && between.search(COPIES) === -1
    if (cut === -1 || isName) continue
    cards.push(line.slice(start, end + cut))
    start = end + cut
    isCounted = hasCopiesFirst && line.slice(start, next.start).search(COPIES) !== -1
  }
  return [...cards, line.slice(start)].map((card) => card.replace(/^[\s,;|&]+/, ''))
}

/** Finds the codes in a line, except those in the URL of a picture or page, which repeat the card's code. */
export function findCodes(line: string) {
  return [...line.matchAll(ANY_CODE)]
    .map(({ 0: code, index }) => ({ code, start: index, end: index + code.length }))
    .filter(({ start, end }) => line[start - 1] !== '/' && !/^\w{0,4}\.[a-z]/.test(line.slice(end, end + 6)))
}

/** Returns the index between two codes where the next card starts; -1 if both codes belong to one card. */
function findCut(between: string, hasCopiesFirst: boolean): number {
  const separators = [...between.matchAll(/[,;|\t]|&(?= ?x?\d)/gi)]
  if (separators.length === 1) return separators[0]!.index
  const copies = [...between.matchAll(COPIES)]
  const [first] = copies
  if (first) return hasCopiesFirst ? copies.at(-1)!.index : first.index + first[0].length
  return separators[0]?.index ?? between.search(/^[\s"'\])/+•·-]*$|&/)
}

/**
 * Splits a line of names at its commas and semicolons. A name may contain them too, so only those beside a
 * number of copies count: "4 Nami, 4 Zoro" or "Nami x4, Zoro x4".
 */
function splitNames(line: string): string[] {
  const separated = /^x?\d/i.test(line)
    ? line.replace(/[,;] ?(?=x?[1-9]\d?(?: ?[x×])? \p{L})/giu, '\n')
    : line.replace(/( [x×] ?\d{1,2}) ?[,;]/gi, '$1\n')
  return separated.split('\n')
}
