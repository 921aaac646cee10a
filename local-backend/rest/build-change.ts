import { HttpError } from '../http/responses.ts'
import type { Source } from './build-filter.ts'
import { buildRows, buildWhere, tableName } from './build-rows.ts'
import type { Preferences } from './preferences.ts'
import type { RowQuery } from './query.ts'
import { findRelationship } from './relationships.ts'
import { type Column, findBodyColumn, type Relation } from './schema.ts'
import { quote, type Statement } from './statement.ts'

/** The rows of a request's body, as JSON that Postgres reads. */
export interface Body {
  json: string
  columns: string[]
}

export function buildInsert(
  statement: Statement,
  relation: Relation,
  body: Body,
  preferences: Preferences,
  conflictColumns: string[] | undefined,
): string {
  const columns = body.columns.map((name) => findBodyColumn(relation, name))
  const names = columns.map((column) => quote(column.name)).join(', ')
  return [
    `insert into ${tableName(relation)}${names ? ` (${names})` : ''}`,
    preferences.fillDefaults
      ? selectWithDefaults(statement, body, columns)
      : `select ${names} from ${readRecords(statement, 'json_to_recordset', body.json, columns)}`,
    buildConflict(relation, columns, preferences.onDuplicate, conflictColumns),
  ].join(' ')
}

export function buildUpdate(statement: Statement, source: Source, body: Body, query: RowQuery): string {
  const columns = body.columns.map((name) => findBodyColumn(source.relation, name))
  const changes = columns.map(({ name }) => `${quote(name)} = v.${quote(name)}`)
  return `update ${tableName(source.relation)} ${source.alias} set ${changes.join(', ')}
    from ${readRecords(statement, 'json_to_record', body.json, columns)}
    ${buildRequiredWhere(statement, source, query, 'UPDATE')}`
}

export function buildDelete(statement: Statement, source: Source, query: RowQuery): string {
  return `delete from ${tableName(source.relation)} ${source.alias}
    ${buildRequiredWhere(statement, source, query, 'DELETE')}`
}

/**
 * Returns the SQL that selects from the changed rows. Only needed columns are in `returning`, because the
 * caller may not be allowed to read others.
 */
export function buildChangedRows(
  statement: Statement,
  change: string,
  table: string,
  relation: Relation,
  query: RowQuery,
): { prefix: string; rows: string } {
  const needed = columnsNeeded(relation, query).map((name) => `${table}.${quote(name)}`)
  const rows = buildRows(
    statement,
    'changed',
    { relation, alias: statement.alias() },
    { ...query, where: [] },
    { isCapped: false },
  )
  return { prefix: `with changed as (${change} returning ${needed.join(', ') || 'null'})`, rows }
}

function columnsNeeded(relation: Relation, query: RowQuery): string[] {
  const names = query.order.map((key) => key.field.column)
  for (const item of query.select) {
    if (item.kind === 'all') return [...relation.columns.keys()]
    if (item.kind === 'field') names.push(item.field.column)
    else names.push(...findRelationship(relation, item.embed).columns.map(([here]) => here))
  }
  return [...new Set(names)].filter((name) => relation.columns.has(name))
}

function readRecords(statement: Statement, reader: string, json: string, columns: Column[]): string {
  const value = `${statement.value(json)}::json`
  // If the rows have no keys at all, every column gets its default.
  if (columns.length === 0) return `json_array_elements(${value}) v`
  return `${reader}(${value}) as v (${columns.map(({ name, type }) => `${quote(name)} ${type}`).join(', ')})`
}

function selectWithDefaults(statement: Statement, body: Body, columns: Column[]): string {
  const values = columns.map((column) => {
    const isGiven = `jsonb_exists(element, ${statement.value(column.name)})`
    return `case when ${isGiven} then v.${quote(column.name)} else ${column.default ?? 'null'} end`
  })
  const elements = `jsonb_array_elements(${statement.value(body.json)}::jsonb) as e (element)`
  const types = columns.map(({ name, type }) => `${quote(name)} ${type}`)
  return `select ${values.join(', ')} from ${elements}, jsonb_to_record(element) as v (${types.join(', ')})`
}

function buildConflict(
  relation: Relation,
  columns: Column[],
  onDuplicate: Preferences['onDuplicate'],
  conflictColumns: string[] | undefined,
): string {
  if (!onDuplicate) return ''
  const target = (conflictColumns ?? relation.primaryKey).map((name) => findBodyColumn(relation, name))
  if (target.length === 0) return ''
  const changes = columns.map(({ name }) => `${quote(name)} = excluded.${quote(name)}`)
  const isIgnored = onDuplicate === 'ignore' || changes.length === 0
  return `on conflict (${target.map(({ name }) => quote(name)).join(', ')})
    do ${isIgnored ? 'nothing' : `update set ${changes.join(', ')}`}`
}

/** Returns the where clause. As in Supabase, a missing filter throws instead of changing a whole table. */
function buildRequiredWhere(statement: Statement, source: Source, query: RowQuery, verb: string): string {
  const where = buildWhere(statement, source, query)
  if (where) return where
  throw new HttpError(400, {
    code: '21000',
    message: `${verb} requires a WHERE clause`,
  })
}
