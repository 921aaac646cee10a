import type { Embed, Field, OrderKey, SelectItem } from './query.ts'
import { readName, Scanner } from './scanner.ts'

/** Parses `select=`, such as `id,name:title,seller:profiles!listings_seller_id_fkey(username,photos(*))`. */
export function parseSelect(text: string): SelectItem[] {
  const scanner = new Scanner(text)
  const items = scanner.done ? [] : readItems(scanner)
  if (!scanner.done) scanner.fail('"," or end of input')
  return items
}

/** Parses `order=`, such as `bumped_at.desc.nullslast,id`. */
export function parseOrder(text: string): OrderKey[] {
  const scanner = new Scanner(text)
  const keys: OrderKey[] = []
  do {
    const field = readField(scanner)
    const [, direction, nulls] = scanner.match(/(?:\.(asc|desc))?(?:\.nulls(first|last))?(?=,|$)/y) ?? []
    keys.push({ field, descending: direction === 'desc', nulls: nulls as OrderKey['nulls'] })
  } while (scanner.take(','))
  if (!scanner.done) scanner.fail('".asc", ".desc", ".nullsfirst", ".nullslast", "," or end of input')
  return keys
}

/** Parses the column names in `columns=` or `on_conflict=`. */
export function parseNames(text: string): string[] {
  const scanner = new Scanner(text)
  const names: string[] = []
  do names.push(readName(scanner))
  while (scanner.take(','))
  if (!scanner.done) scanner.fail('"," or end of input')
  return names
}

// Each step nests the statement one level deeper, and a few hundred levels break the embedded database.
const MAX_STEPS = 50

/** Parses a column, perhaps with a path into its JSON, such as `raw_payload->translation->en->>name`. */
export function readField(scanner: Scanner): Field {
  const field: Field = { column: readName(scanner), path: [] }
  for (let arrow = readArrow(scanner); arrow; arrow = readArrow(scanner)) {
    if (field.path.length === MAX_STEPS) scanner.fail('a shorter path')
    field.path.push({ key: readName(scanner), asText: arrow === '->>' })
  }
  return field
}

const readArrow = (scanner: Scanner) => scanner.match(/->>?/y)?.[0]

function readItems(scanner: Scanner): SelectItem[] {
  const items: SelectItem[] = []
  do items.push(readItem(scanner))
  while (scanner.take(','))
  return items
}

function readItem(scanner: Scanner): SelectItem {
  if (scanner.take('*')) return { kind: 'all' }
  let field = readField(scanner)
  let alias: string | undefined
  if (field.path.length === 0 && scanner.match(/:(?!:)/y)) {
    alias = field.column
    field = readField(scanner)
  }
  const hints: string[] = []
  while (scanner.take('!')) hints.push(readName(scanner))
  if (field.path.length === 0 && scanner.take('(')) {
    return { kind: 'embed', embed: readEmbed(scanner, alias, field.column, hints) }
  }
  if (hints.length > 0) scanner.fail('"("')
  const lastKey = field.path.findLast(({ key }) => !isIndex(key))?.key
  return { kind: 'field', field, name: alias ?? lastKey ?? field.column }
}

function readEmbed(scanner: Scanner, alias: string | undefined, target: string, hints: string[]): Embed {
  const select = scanner.take(')') ? [] : readItems(scanner)
  if (select.length > 0) scanner.expect(')')
  const hint = hints.find((h) => h !== 'inner' && h !== 'left')
  return {
    name: alias ?? target,
    target,
    hint,
    inner: hints.includes('inner'),
    rows: { select, where: [], order: [], offset: 0 },
  }
}

/** Whether a step of a JSON path is an array index. */
export const isIndex = (key: string) => /^-?\d{1,9}$/.test(key)
