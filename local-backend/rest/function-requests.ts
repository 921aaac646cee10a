import { jsonText } from '../http/responses.ts'
import { buildCall, findFunction } from './build-call.ts'
import { buildResult, buildRows, buildWhere } from './build-rows.ts'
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
import type { Relation, SqlFunction } from './schema.ts'
import { Statement } from './statement.ts'

export async function handleFunctionRequest(call: Call, name: string): Promise<Response> {
  const isRead = call.method === 'GET' || call.method === 'HEAD'
  if (!isRead && call.method !== 'POST') throw methodNotAllowed(`Unsupported method ${call.method}`)
  const { given, json, parameters } = isRead ? splitParameters(call, name) : readArguments(call)
  const fn = findFunction(call.schema, name, given)
  if (isRead && fn.changesData) {
    throw methodNotAllowed(`The function public.${name} may change data and answers only to POST`)
  }
  const statement = new Statement()
  const target = buildCall(statement, fn, given, json)
  return fn.returns.kind === 'rows'
    ? respondWithRows({ ...call, parameters }, statement, fn, fn.returns.relation, target)
    : respondWithValue(call, statement, fn, target)
}

async function respondWithRows(
  call: Call,
  statement: Statement,
  fn: SqlFunction,
  relation: Relation,
  target: { call: string; from: string },
): Promise<Response> {
  const query = parseQuery(call.parameters)
  const source = { relation, alias: statement.alias() }
  const rows = buildRows(statement, 'result', source, query, { isCapped: true })
  const total = call.preferences.countRows
    ? `select count(*)::int from result ${source.alias} ${buildWhere(statement, source, query)}`
    : undefined
  const from = target.from ? `${target.from} cross join lateral ${target.call}` : target.call
  const sql = `with result as (select f.* from ${from} f) ${buildResult(rows, { withBody: true, total })}`
  const answer = await readResult(call, sql, statement.values)
  return replyWithRows({ ...call, wantsObject: call.wantsObject || !fn.returnsSet }, answer, query)
}

async function respondWithValue(
  call: Call,
  statement: Statement,
  fn: SqlFunction,
  target: { call: string; from: string },
): Promise<Response> {
  const from = target.from ? ` from ${target.from}` : ''
  if (fn.returns.kind === 'void') {
    await call.query(`select ${target.call}${from}`, statement.values)
    return jsonText(null, 204)
  }
  const sql = `select string_agg(coalesce(to_json(v)::text, 'null'), ',') as body, count(*)::int as rows
    from (select ${target.call} as v${from}) r`
  const { body, rows } = await readResult(call, sql, statement.values)
  if (call.method === 'HEAD') return jsonText(null)
  return jsonText(fn.returnsSet ? writeBody(call, body, rows) : body)
}

function readArguments(call: Call) {
  const { value, json } = parseBody(call.body || '{}')
  if (typeof value !== 'object' || value === null || Array.isArray(value))
    throw invalidBody('Expected an object')
  return { given: Object.keys(value), json, parameters: call.parameters }
}

/** Separates a function's arguments from the filters on its rows, since a URL mixes both. */
function splitParameters(call: Call, name: string) {
  const names = new Set(
    (call.schema.functions.get(name) ?? []).flatMap((fn) => fn.parameters.map((p) => p.name)),
  )
  const values = Object.fromEntries(call.parameters.filter(([key]) => names.has(key)))
  return {
    given: Object.keys(values),
    json: JSON.stringify(values),
    parameters: call.parameters.filter(([key]) => !names.has(key)),
  }
}
