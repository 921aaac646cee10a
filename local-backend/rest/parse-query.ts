import { HttpError } from '../http/responses.ts'
import { parseGroup, parseTest } from './parse-filter.ts'
import { parseOrder, parseSelect, readField } from './parse-select.ts'
import type { RowQuery } from './query.ts'
import { requireAffordable } from './query-cost.ts'
import { readName, Scanner } from './scanner.ts'

export function parseQuery(parameters: Iterable<[string, string]>): RowQuery {
  const list = [...parameters]
  const select = list.findLast(([key]) => key === 'select')?.[1] ?? '*'
  const rows: RowQuery = { select: parseSelect(select), where: [], order: [], offset: 0 }
  for (const [key, value] of list) if (key !== 'select') addParameter(rows, key, value)
  requireAffordable(rows)
  return rows
}

/** `listing_images.limit=1` belongs to the embedded rows of that name, `limit=1` to the rows themselves. */
function addParameter(rows: RowQuery, key: string, value: string) {
  const scanner = new Scanner(key)
  let target = rows
  for (;;) {
    const rest = key.slice(scanner.at)
    if (rest === 'order') {
      target.order = parseOrder(value)
      return
    }
    if (rest === 'limit' || rest === 'offset') {
      target[rest] = parseNumber(rest, value)
      return
    }
    const group = /^(not\.)?(and|or)$/.exec(rest)
    if (group) {
      target.where.push(parseGroup(group[2] as 'and' | 'or', Boolean(group[1]), value))
      return
    }
    const start = scanner.at
    const name = readName(scanner)
    if (!scanner.take('.')) {
      scanner.at = start
      const field = readField(scanner)
      if (!scanner.done) scanner.fail('"->", "->>" or "."')
      target.where.push(parseTest(field, value))
      return
    }
    target = embeddedRows(target, name)
  }
}

function embeddedRows(rows: RowQuery, name: string): RowQuery {
  for (const item of rows.select) {
    if (item.kind === 'embed' && item.embed.name === name) return item.embed.rows
  }
  throw new HttpError(400, {
    code: 'PGRST108',
    message: `'${name}' is not an embedded resource in this request`,
    hint: `Verify that '${name}' is included in the 'select' query parameter.`,
  })
}

function parseNumber(name: string, value: string): number {
  const number = Number(value)
  if (/^\d+$/.test(value) && Number.isSafeInteger(number)) return number
  throw new HttpError(400, {
    code: 'PGRST100',
    message: `"failed to parse ${name} parameter (${value})"`,
    details: 'expecting a whole number that is not negative',
  })
}
