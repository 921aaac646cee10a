import { HttpError } from '../http/responses.ts'
import { isIndex } from './parse-select.ts'
import type { Condition, Field } from './query.ts'
import type { Relation } from './schema.ts'
import { quote, type Statement } from './statement.ts'

export interface Source {
  relation: Relation
  alias: string
  /** For an embedded relation: the relations that contain it, from the outermost inwards. */
  way?: Relation[]
}

const OPERATORS = new Map([
  ['eq', '='],
  ['neq', '<>'],
  ['gt', '>'],
  ['gte', '>='],
  ['lt', '<'],
  ['lte', '<='],
  ['like', 'like'],
  ['ilike', 'ilike'],
  ['match', '~'],
  ['imatch', '~*'],
  ['isdistinct', 'is distinct from'],
  ['cs', '@>'],
  ['cd', '<@'],
  ['ov', '&&'],
])
// Postgres recurses at each wildcard that matches, and thousands of levels break the embedded database.
const MAX_WILDCARDS = 500
const WITHOUT_QUANTIFIER = ['neq', 'isdistinct', 'cs', 'cd', 'ov']
const STATES = new Map([
  ['null', 'null'],
  ['not_null', 'not null'],
  ['true', 'true'],
  ['false', 'false'],
  ['unknown', 'unknown'],
])

export function buildField(statement: Statement, { relation, alias }: Source, field: Field): string {
  if (!relation.columns.has(field.column)) {
    throw new HttpError(400, {
      code: '42703',
      message: `column ${relation.name}.${field.column} does not exist`,
    })
  }
  const steps = field.path.map(({ key, asText }) => {
    const type = isIndex(key) ? 'int' : 'text'
    return `${asText ? '->>' : '->'}${statement.value(key)}::${type}`
  })
  const column = `${alias}.${quote(field.column)}`
  return steps.length > 0 ? `(${column}${steps.join('')})` : column
}

export function buildCondition(statement: Statement, source: Source, condition: Condition): string {
  const not = condition.negated ? 'not ' : ''
  if (condition.kind === 'group') {
    const parts = condition.conditions.map((part) => buildCondition(statement, source, part))
    return `${not}(${parts.join(` ${condition.joiner} `)})`
  }
  return `${not}(${buildTest(statement, buildField(statement, source, condition.field), condition)})`
}

function buildTest(
  statement: Statement,
  field: string,
  { operator, quantifier, value }: Extract<Condition, { kind: 'test' }>,
): string {
  if (Array.isArray(value)) {
    if (quantifier) throw unsupported(`in(${quantifier})`)
    return `${field} = any (${statement.value(toArrayLiteral(value))})`
  }
  if (operator === 'is') {
    const state = STATES.get(value.toLowerCase())
    if (!state || quantifier) throw unsupported(`is.${value}`)
    return `${field} is ${state}`
  }
  const sql = OPERATORS.get(operator)
  if (!sql) throw unsupported(operator)
  if (operator.endsWith('match') && !isSimplePattern(value)) throw unsupported(operator)
  if (operator.endsWith('like') && value.split(/[*%]/).length > MAX_WILDCARDS) throw unsupported(operator)
  if (quantifier && WITHOUT_QUANTIFIER.includes(operator)) throw unsupported(`${operator}(${quantifier})`)
  // A URL would have to encode "%", so "*" means the same. It can't be escaped.
  const operand = statement.value(operator.endsWith('like') ? value.replaceAll('*', '%') : value)
  return `${field} ${sql} ${quantifier ? `${quantifier} (${operand})` : operand}`
}

/**
 * Whether a regular expression only searches for literal text, perhaps at the start or the end of a value or
 * a word. The app needs no others, and some could run for minutes.
 */
function isSimplePattern(pattern: string): boolean {
  return (
    pattern.length <= 1000 &&
    /^(?:\^|\\m)?(?:[^\\^$.|?*+()[\]{}]|\\[^\p{L}\p{N}])*(?:\$|\[\^\.a-z0-9\])?$/u.test(pattern)
  )
}

function toArrayLiteral(values: string[]): string {
  return `{${values.map((value) => `"${value.replaceAll(/["\\]/g, '\\$&')}"`).join(',')}}`
}

function unsupported(operator: string): HttpError {
  return new HttpError(400, {
    code: 'PGRST100',
    message: `"failed to parse filter (${operator})"`,
    details: `The operator "${operator}" is unknown or not supported here.`,
  })
}
