import { readField } from './parse-select.ts'
import type { Condition, Field } from './query.ts'
import { Scanner, unquote } from './scanner.ts'

const OPERATOR = /(not\.)?([a-z]+)(?:\((any|all)\))?\./y
const GROUP = /(not\.)?(and|or)(?=\()/y

/** Parses the value of a `column=` parameter, such as `eq.5` or `not.in.(a,"b,c")`. */
export function parseTest(field: Field, text: string): Condition {
  const scanner = new Scanner(text)
  const test = readTest(scanner, field, () => scanner.match(/.*/suy)![0])
  if (!scanner.done) scanner.fail('end of input')
  return test
}

/** Parses the value of an `or=` or `and=` parameter, such as `(a.eq.1,and(b.gt.2,c.is.null))`. */
export function parseGroup(joiner: 'and' | 'or', negated: boolean, text: string): Condition {
  const scanner = new Scanner(text)
  const group = readGroup(scanner, joiner, negated)
  if (!scanner.done) scanner.fail('end of input')
  return group
}

function readGroup(scanner: Scanner, joiner: 'and' | 'or', negated: boolean): Condition {
  const conditions: Condition[] = []
  scanner.expect('(')
  do {
    const group = scanner.match(GROUP)
    if (group) {
      conditions.push(readGroup(scanner, group[2] as 'and' | 'or', Boolean(group[1])))
    } else {
      const field = readField(scanner)
      scanner.expect('.')
      conditions.push(readTest(scanner, field, () => readGroupedValue(scanner)))
    }
  } while (scanner.take(','))
  scanner.expect(')')
  return { kind: 'group', joiner, negated, conditions }
}

function readTest(scanner: Scanner, field: Field, readValue: () => string): Condition {
  const [, not, operator, quantifier] = scanner.match(OPERATOR) ?? scanner.fail('an operator (eq, gt, ...)')
  const value = operator === 'in' ? readList(scanner) : readValue()
  return {
    kind: 'test',
    field,
    operator: operator!,
    quantifier: quantifier as 'any' | 'all' | undefined,
    negated: Boolean(not),
    value,
  }
}

/** Reads a value in a group. To contain "," or ")", it has to be quoted or a list in braces. */
function readGroupedValue(scanner: Scanner): string {
  return (
    readQuoted(scanner) ??
    scanner.match(/\{(?:[^{}"]|"(?:[^"\\]|\\.)*")*\}(?=[,)])/suy)?.[0] ??
    scanner.match(/[^,)]*/uy)![0]
  )
}

function readList(scanner: Scanner): string[] {
  scanner.expect('(')
  if (scanner.take(')')) return []
  const values: string[] = []
  do values.push(readQuoted(scanner) ?? scanner.match(/[^,)]*/uy)![0])
  while (scanner.take(','))
  scanner.expect(')')
  return values
}

function readQuoted(scanner: Scanner): string | undefined {
  const quoted = scanner.match(/"((?:[^"\\]|\\.)*)"(?=[,)])/suy)
  return quoted ? unquote(quoted[1]!) : undefined
}
