import { HttpError } from '../http/responses.ts'
import type { Embed } from './query.ts'
import type { Relation } from './schema.ts'

/** How the rows of one relation are joined with those of another. */
export interface Relationship {
  foreignKey: string
  target: Relation
  /** Pairs of columns with equal values: one here and one in `target`. */
  columns: [here: string, there: string][]
  /** The column with the foreign key, on whichever side it is; null if the key has several columns. */
  referencingColumn: string | null
  /** True on the side with the foreign key. */
  isForward: boolean
  toOne: boolean
}

export interface ForeignKey {
  name: string
  source: number
  target: number
  source_columns: number[]
  target_columns: number[]
  is_unique: boolean
}

interface Node {
  id: number
  relation: Relation
  columns: { number: number; name: string }[]
}

/** For each column number of a view, the table or view and the column that it shows unchanged. */
export type Origins = Map<number, { relation: number; column: number }>

/**
 * Reads the origins of a view's columns. A view has no foreign keys, so it uses those of the tables whose
 * columns it shows. Postgres saves the origin of each column in the view's rule: in the outermost target
 * entries of a node tree.
 */
export function readOrigins(rule: string): Origins {
  const origins: Origins = new Map()
  let depth = 0
  let start = 0
  for (const { 0: token, index } of rule.matchAll(/\\.|[{}]/gs)) {
    if (token === '{' && ++depth === 2) start = index
    if (token !== '}' || --depth !== 1 || !rule.startsWith('{TARGETENTRY', start)) continue
    const entry = rule.slice(rule.lastIndexOf(':resno ', index), index)
    const [, number, relation, column] =
      /^:resno (\d+) .*:resorigtbl (\d+) :resorigcol (\d+)/s.exec(entry) ?? []
    if (relation && relation !== '0') {
      origins.set(Number(number), { relation: Number(relation), column: Number(column) })
    }
  }
  return origins
}

/** Adds every foreign key to the relations on both of its sides, and to all views that show its columns. */
export function linkRelations(nodes: Map<number, Node>, keys: ForeignKey[], origins: Map<number, Origins>) {
  for (const key of keys) {
    for (const source of sidesOf(nodes, origins, key.source, key.source_columns)) {
      for (const target of sidesOf(nodes, origins, key.target, key.target_columns)) {
        const columns = source.names.map((name, i): [string, string] => [name, target.names[i]!])
        const referencingColumn = columns.length === 1 ? columns[0]![0] : null
        const shared = { foreignKey: key.name, referencingColumn }
        source.relation.relationships.push({
          ...shared,
          target: target.relation,
          columns,
          isForward: true,
          toOne: true,
        })
        target.relation.relationships.push({
          ...shared,
          target: source.relation,
          columns: columns.map(([here, there]) => [there, here]),
          isForward: false,
          toOne: key.is_unique,
        })
      }
    }
  }
}

/** Returns the table and every view that shows these columns, each with its own names for them. */
function sidesOf(nodes: Map<number, Node>, origins: Map<number, Origins>, table: number, columns: number[]) {
  const sides: { relation: Relation; names: string[] }[] = []
  for (const node of nodes.values()) {
    if (node.id !== table && !origins.has(node.id)) continue
    const names = columns.map(
      (wanted) =>
        node.columns.find(({ number }) => {
          const origin = trace(origins, node.id, number)
          return origin.relation === table && origin.column === wanted
        })?.name,
    )
    if (names.every((name) => name !== undefined)) sides.push({ relation: node.relation, names })
  }
  return sides
}

/** Returns the table column behind a view's column, even through several views. */
function trace(origins: Map<number, Origins>, relation: number, column: number) {
  let at = { relation, column }
  for (
    let next = origins.get(relation)?.get(column);
    next;
    next = origins.get(next.relation)?.get(next.column)
  ) {
    at = next
  }
  return at
}

/** Returns the relationship that an embed refers to. Throws if none or several match. */
export function findRelationship(relation: Relation, { target, hint }: Embed): Relationship {
  const isNamed = (r: Relationship, name: string) => r.foreignKey === name || r.referencingColumn === name
  let found = relation.relationships.filter((r) => r.target.name === target && (!hint || isNamed(r, hint)))
  // An embed may also name the foreign key or its column instead of a table. Its target is then never a view.
  if (found.length === 0) {
    found = relation.relationships.filter((r) => r.isForward && !r.target.isView && isNamed(r, target))
  }
  if (found.length === 1) return found[0]!
  if (found.length === 0) {
    throw new HttpError(400, {
      code: 'PGRST200',
      message: `Could not find a relationship between '${relation.name}' and '${target}' in the schema cache`,
      details: `Searched for a foreign key relationship between '${relation.name}' and '${target}'${hint ? ` using the hint '${hint}'` : ''} in the schema 'public', but no matches were found.`,
    })
  }
  const choices = found.map((r) => `'${r.target.name}!${r.foreignKey}'`).join(', ')
  throw new HttpError(300, {
    code: 'PGRST201',
    message: `Could not embed because more than one relationship was found for '${relation.name}' and '${target}'`,
    hint: `Try changing '${target}' to one of the following: ${choices}.`,
  })
}
