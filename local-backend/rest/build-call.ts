import { HttpError } from '../http/responses.ts'
import type { Schema, SqlFunction } from './schema.ts'
import { quote, type Statement } from './statement.ts'

/** Returns the function that takes exactly these arguments; those with a default may be left out. */
export function findFunction(schema: Schema, name: string, given: string[]): SqlFunction {
  const found = (schema.functions.get(name) ?? []).filter(
    ({ parameters }) =>
      given.every((argument) => parameters.some((p) => p.name === argument)) &&
      parameters.every((p) => p.optional || given.includes(p.name)),
  )
  if (found.length === 1) return found[0]!
  const signature = `public.${name}${given.length > 0 ? `(${given.join(', ')})` : ' without parameters'}`
  throw found.length === 0
    ? new HttpError(404, {
        code: 'PGRST202',
        message: `Could not find the function ${signature} in the schema cache`,
      })
    : new HttpError(300, {
        code: 'PGRST203',
        message: `Could not choose the best candidate function for ${signature}`,
      })
}

/** Returns the SQL of a call, and of the `from` item in which Postgres reads the arguments from JSON. */
export function buildCall(statement: Statement, fn: SqlFunction, given: string[], json: string) {
  const parameters = fn.parameters.filter(({ name }) => given.includes(name))
  const values = parameters.map(
    ({ name, variadic }) => `${variadic ? 'variadic ' : ''}${quote(name)} => a.${quote(name)}`,
  )
  const call = `public.${quote(fn.name)}(${values.join(', ')})`
  if (parameters.length === 0) return { call, from: '' }
  const types = parameters.map(({ name, type }) => `${quote(name)} ${type}`)
  return { call, from: `json_to_record(${statement.value(json)}::json) as a (${types.join(', ')})` }
}
