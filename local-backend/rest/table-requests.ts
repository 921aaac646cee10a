import { HttpError, jsonText } from '../http/responses.ts'
import { type Body, buildChangedRows, buildDelete, buildInsert, buildUpdate } from './build-change.ts'
import { buildResult, buildRows, buildWhere, tableName } from './build-rows.ts'
import {
  type Call,
  invalidBody,
  methodNotAllowed,
  parseBody,
  readResult,
  replyWithRows,
  writeBody,
} from './call.ts'
import { parseQuery } from './parse-query.ts'
import { parseNames } from './parse-select.ts'
import { findRelation, type Relation } from './schema.ts'
import { Statement } from './statement.ts'

export function handleTableRequest(call: Call, name: string): Promise<Response> {
  const relation = findRelation(call.schema, name)
  if (call.method === 'GET' || call.method === 'HEAD') return readRows(call, relation)
  if (['POST', 'PATCH', 'DELETE'].includes(call.method)) return changeRows(call, relation)
  throw methodNotAllowed(`Unsupported method ${call.method}`)
}

async function readRows(call: Call, relation: Relation): Promise<Response> {
  const query = parseQuery(call.parameters)
  const statement = new Statement()
  const source = { relation, alias: statement.alias() }
  const rows = buildRows(statement, tableName(relation), source, query, { isCapped: true })
  const total = call.preferences.countRows
    ? `select count(*)::int from ${tableName(relation)} ${source.alias} ${buildWhere(statement, source, query)}`
    : undefined
  const sql = buildResult(rows, { withBody: call.method === 'GET', total })
  return replyWithRows(call, await readResult(call, sql, statement.values), query)
}

async function changeRows(call: Call, relation: Relation): Promise<Response> {
  const { method, preferences } = call
  const isInsert = method === 'POST'
  const { query, columns, conflictColumns } = readChangeParameters(call)
  const body = method === 'DELETE' ? undefined : readBody(call, columns)
  const statement = new Statement()
  const source = { relation, alias: statement.alias() }

  if (method === 'PATCH' && body!.columns.length === 0) return replyToChange(call, 0, '')
  const change = isInsert
    ? buildInsert(statement, relation, body!, preferences, conflictColumns)
    : method === 'PATCH'
      ? buildUpdate(statement, source, body!, query)
      : buildDelete(statement, source, query)
  if (!preferences.returnRows) {
    return replyToChange(call, (await call.query(change, statement.values)).affected)
  }
  const returned = buildChangedRows(
    statement,
    change,
    isInsert ? tableName(relation) : source.alias,
    relation,
    query,
  )
  const sql = `${returned.prefix} ${buildResult(returned.rows, { withBody: true })}`
  const answer = await readResult(call, sql, statement.values)
  return replyToChange(call, answer.rows, answer.body)
}

function replyToChange(call: Call, rows: number, body?: string | null): Response {
  const headers = { 'content-range': `*/${call.preferences.countRows ? rows : '*'}` }
  const status = call.method === 'POST' ? 201 : call.preferences.returnRows ? 200 : 204
  if (!call.preferences.returnRows) return jsonText(null, status, headers)
  return jsonText(writeBody(call, body ?? null, rows), status, headers)
}

/** Reads a change's URL: filters, the columns of the response, and lists of column names. */
function readChangeParameters(call: Call) {
  const lists = new Map(call.parameters.filter(([key]) => key === 'columns' || key === 'on_conflict'))
  const query = parseQuery(call.parameters.filter(([key]) => !lists.has(key)))
  const isFilteredInsert = call.method === 'POST' && query.where.length > 0
  if (isFilteredInsert || query.limit !== undefined || query.offset > 0) {
    throw new HttpError(400, {
      code: 'PGRST100',
      message: `A ${call.method} takes no ${isFilteredInsert ? 'filter' : 'limit or offset'}`,
    })
  }
  const readNames = (key: string) => (lists.has(key) ? parseNames(lists.get(key)!) : undefined)
  return { query, columns: readNames('columns'), conflictColumns: readNames('on_conflict') }
}

/** Reads the rows of a change's body: an insert takes one row or a list, an update one set of values. */
function readBody(call: Call, columns: string[] | undefined): Body {
  const { value, json } = parseBody(call.body)
  const isList = call.method === 'POST' && Array.isArray(value)
  const rows = isList ? value : [value]
  if (!rows.every((row) => typeof row === 'object' && row !== null && !Array.isArray(row))) {
    throw invalidBody(
      call.method === 'POST' ? 'Expected an object or a list of objects' : 'Expected an object',
    )
  }
  return {
    json: call.method === 'POST' && !isList ? `[${json}]` : json,
    columns: columns ?? [...new Set(rows.flatMap((row) => Object.keys(row)))],
  }
}
