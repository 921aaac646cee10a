import { HttpError } from '../http/responses.ts'
import type { Condition, RowQuery } from './query.ts'

// The embedded database serves one caller at a time and can't be interrupted, so everything that a request
// can multiply is either limited here or checks the time.
const MAX_EMBED_DEPTH = 2
const MAX_EMBEDS = 12
const MAX_FIELDS = 200
const MAX_REPEATED_FIELDS = 8
const MAX_ORDER_KEYS = 10
const MAX_CONDITIONS = 1000

const FEW_CONDITIONS = 8
const SHORT_VALUE = 200

/** Throws if the structure of a request alone makes it expensive. */
export function requireAffordable(query: RowQuery) {
  const levels = listLevels(query, 0)
  if (levels.length - 1 > MAX_EMBEDS) throw tooCostly(`At most ${MAX_EMBEDS} tables can be embedded.`)
  if (levels.flatMap(({ where }) => listConditions(where)).length > MAX_CONDITIONS) {
    throw tooCostly(`At most ${MAX_CONDITIONS} conditions can be given.`)
  }
  for (const { select, order } of levels) {
    if (order.length > MAX_ORDER_KEYS) throw tooCostly(`Rows are ordered by at most ${MAX_ORDER_KEYS} keys.`)
    if (select.length > MAX_FIELDS) throw tooCostly(`At most ${MAX_FIELDS} columns can be selected.`)
    const fields = select.filter((item) => item.kind !== 'embed')
    const distinct = new Set(fields.map((item) => (item.kind === 'all' ? '*' : JSON.stringify(item.field))))
    if (fields.length - distinct.size > MAX_REPEATED_FIELDS) {
      throw tooCostly('A column is selected too often.')
    }
  }
}

/** Whether testing one row against these conditions may take long. */
export function isHeavyFilter(where: Condition[]): boolean {
  const conditions = listConditions(where)
  return (
    conditions.length > FEW_CONDITIONS ||
    conditions.some((condition) => condition.kind === 'test' && condition.value.length > SHORT_VALUE)
  )
}

export function tooCostly(details: string): HttpError {
  return new HttpError(400, { code: 'PGRST100', message: 'The request asks for too much at once', details })
}

function listLevels(query: RowQuery, depth: number): RowQuery[] {
  if (depth > MAX_EMBED_DEPTH) throw tooCostly(`Tables are embedded at most ${MAX_EMBED_DEPTH} levels deep.`)
  const embedded = query.select.flatMap((item) =>
    item.kind === 'embed' ? listLevels(item.embed.rows, depth + 1) : [],
  )
  return [query, ...embedded]
}

function listConditions(where: Condition[]): Condition[] {
  return where.flatMap((condition) =>
    condition.kind === 'group' ? [condition, ...listConditions(condition.conditions)] : [condition],
  )
}
