import { buildCondition, buildField, type Source } from './build-filter.ts'
import type { Embed, RowQuery } from './query.ts'
import { isHeavyFilter, tooCostly } from './query-cost.ts'
import { findRelationship, type Relationship } from './relationships.ts'
import type { Relation } from './schema.ts'
import { quote, type Statement } from './statement.ts'

/** The maximum number of rows in a response, as in Supabase. To read more, clients send several requests. */
const MAX_ROWS = 1000

/**
 * A condition that is true for every row until the statement's time is up, and then throws. The planner
 * assumes that "is not null" keeps nearly all rows, so this doesn't distort its plan.
 */
const IN_TIME = 'extensions.require_time_left() is not null'

/** Returns SQL that selects, filters and orders a source's rows; `from` is the SQL that they come from. */
export function buildRows(
  statement: Statement,
  from: string,
  source: Source,
  query: RowQuery,
  options: { joinedBy?: string; isCapped: boolean },
): string {
  const columns = query.select.flatMap((item) => {
    if (item.kind === 'all') return `${source.alias}.*`
    if (item.kind === 'field') return `${buildField(statement, source, item.field)} as ${quote(item.name)}`
    // An embed without columns only serves to filter.
    if (item.embed.rows.select.length === 0) return []
    return `${buildEmbed(statement, source, item.embed)} as ${quote(item.embed.name)}`
  })
  const order = query.order.map(({ field, descending, nulls }) => {
    const direction = descending ? ' desc' : ''
    return `${buildField(statement, source, field)}${direction}${nulls ? ` nulls ${nulls}` : ''}`
  })
  const limit = options.isCapped ? Math.min(query.limit ?? MAX_ROWS, MAX_ROWS) : query.limit
  return [
    `select ${columns.join(', ')} from ${from} ${source.alias}`,
    buildWhere(statement, source, query, options.joinedBy),
    order.length > 0 ? `order by ${order.join(', ')}` : '',
    limit === undefined ? '' : `limit ${statement.value(limit)}`,
    query.offset === 0 ? '' : `offset ${statement.value(query.offset)}`,
  ].join(' ')
}

export function buildWhere(statement: Statement, source: Source, query: RowQuery, joinedBy?: string): string {
  const conditions = query.where.map((condition) => buildCondition(statement, source, condition))
  if (isHeavyFilter(query.where)) conditions.unshift(IN_TIME)
  if (joinedBy) conditions.unshift(joinedBy)
  for (const item of query.select) {
    if (item.kind === 'embed' && item.embed.inner) conditions.push(buildExists(statement, source, item.embed))
  }
  return conditions.length > 0 ? `where ${conditions.join(' and ')}` : ''
}

function buildEmbed(statement: Statement, source: Source, embed: Embed): string {
  const { relationship, target } = followEmbed(statement, source, embed)
  const join = buildJoin(relationship, source, target)
  const rows = buildRows(statement, tableName(target.relation), target, embed.rows, {
    // An embedded list is read again for each row, which multiplies the work, so its query checks the time.
    joinedBy: relationship.toOne ? join : `${join} and ${IN_TIME}`,
    isCapped: !relationship.toOne,
  })
  const row = statement.alias()
  return relationship.toOne
    ? `(select row_to_json(${row}) from (${rows}) ${row} limit 1)`
    : `(select coalesce(json_agg(${row}), '[]') from (${rows}) ${row})`
}

function buildExists(statement: Statement, source: Source, embed: Embed): string {
  const { relationship, target } = followEmbed(statement, source, embed)
  const where = buildWhere(statement, target, embed.rows, buildJoin(relationship, source, target))
  return `exists (select from ${tableName(target.relation)} ${target.alias} ${where})`
}

function followEmbed(statement: Statement, source: Source, embed: Embed) {
  const relationship = findRelationship(source.relation, embed)
  const way = [...(source.way ?? []), source.relation]
  if (way.includes(relationship.target)) throw tooCostly(`'${embed.name}' leads back to a table on its way.`)
  return { relationship, target: { relation: relationship.target, alias: statement.alias(), way } }
}

function buildJoin(relationship: Relationship, source: Source, target: Source): string {
  return relationship.columns
    .map(([here, there]) => `${target.alias}.${quote(there)} = ${source.alias}.${quote(here)}`)
    .join(' and ')
}

export const tableName = (relation: Relation) => `public.${quote(relation.name)}`

/**
 * Wraps a query so that Postgres writes the JSON and counts the rows. The result is one row with `body`
 * (objects joined by commas, null without rows), `rows` and, if requested, `total`.
 */
export function buildResult(rows: string, options: { withBody: boolean; total?: string }): string {
  const body = options.withBody ? `string_agg(row_to_json(r)::text, ',')` : 'null'
  const total = options.total ? `, (${options.total}) as total` : ''
  return `select ${body} as body, count(*)::int as rows${total} from (${rows}) r`
}
