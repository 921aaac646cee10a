import type { Database } from '../database/database.ts'
import { HttpError } from '../http/responses.ts'
import { type ForeignKey, linkRelations, type Relationship, readOrigins } from './relationships.ts'

/**
 * The relations and functions that requests may name. Besides aliases, a statement only contains names found
 * here.
 */
export interface Schema {
  relations: Map<string, Relation>
  functions: Map<string, SqlFunction[]>
}

/** A table or view, or the type of the rows that a function returns. */
export interface Relation {
  name: string
  isView: boolean
  columns: Map<string, Column>
  primaryKey: string[]
  relationships: Relationship[]
}

export interface Column {
  name: string
  type: string
  /** The expression that fills the column when it is left out. */
  default: string | null
}

export interface SqlFunction {
  name: string
  parameters: { name: string; type: string; optional: boolean; variadic: boolean }[]
  /** What the function returns: rows with named columns, plain values, or nothing. */
  returns: { kind: 'rows'; relation: Relation } | { kind: 'value' } | { kind: 'void' }
  returnsSet: boolean
  changesData: boolean
}

interface RelationRow {
  id: number
  name: string
  kind: 'table' | 'view' | 'type'
  rule: string | null
  primary_key: string[]
  columns: (Column & { number: number })[]
}
interface FunctionRow extends Omit<SqlFunction, 'returns'> {
  row_type: number
  is_void: boolean
  outputs: Column[]
}

const RELATIONS = `
  select c.oid::int as id, c.relname as name,
    case when c.relkind in ('v', 'm') then 'view' when c.relkind = 'c' then 'type' else 'table' end as kind,
    (select r.ev_action::text from pg_rewrite r
      where r.ev_class = c.oid and r.rulename = '_RETURN') as rule,
    coalesce((select json_agg(a.attname) from pg_constraint p
      join pg_attribute a on a.attrelid = c.oid and a.attnum = any (p.conkey)
      where p.conrelid = c.oid and p.contype = 'p'), '[]') as primary_key,
    (select coalesce(json_agg(json_build_object(
        'number', a.attnum, 'name', a.attname, 'type', format_type(a.atttypid, a.atttypmod),
        'default', case when a.attidentity = '' then pg_get_expr(d.adbin, d.adrelid)
          else format('nextval(%L)', pg_get_serial_sequence(format('%I.%I', n.nspname, c.relname), a.attname)) end
      ) order by a.attnum), '[]')
      from pg_attribute a left join pg_attrdef d on d.adrelid = a.attrelid and d.adnum = a.attnum
      where a.attrelid = c.oid and a.attnum > 0 and not a.attisdropped) as columns
  from pg_class c join pg_namespace n on n.oid = c.relnamespace
  where n.nspname = 'public' and c.relkind in ('r', 'p', 'f', 'v', 'm', 'c')`

const FOREIGN_KEYS = `
  select f.conname as name, f.conrelid::int as source, f.confrelid::int as target,
    to_json(f.conkey) as source_columns, to_json(f.confkey) as target_columns,
    exists (select 1 from pg_constraint u where u.conrelid = f.conrelid and u.contype in ('p', 'u')
      and u.conkey <@ f.conkey and f.conkey <@ u.conkey) as is_unique
  from pg_constraint f where f.contype = 'f' and f.connamespace = 'public'::regnamespace`

const FUNCTIONS = `
  select p.proname as name, p.proretset as "returnsSet", p.provolatile = 'v' as "changesData",
    t.typrelid::int as row_type, p.prorettype = 'void'::regtype as is_void,
    coalesce((select json_agg(json_build_object('name', a.name, 'type', format_type(a.type, -1),
        'optional', a.place > p.pronargs - p.pronargdefaults or a.mode = 'v', 'variadic', a.mode = 'v') order by a.place)
      from (select name, type, coalesce(mode, 'i') as mode, row_number() over (order by number) as place
        from unnest(p.proargnames, coalesce(p.proallargtypes, p.proargtypes::oid[]), p.proargmodes)
          with ordinality as u (name, type, mode, number) where coalesce(mode, 'i') in ('i', 'b', 'v')) a
      ), '[]') as parameters,
    coalesce((select json_agg(json_build_object('name', o.name, 'type', format_type(o.type, -1)) order by o.number)
      from unnest(p.proargnames, p.proallargtypes, p.proargmodes) with ordinality as o (name, type, mode, number)
      where o.mode in ('o', 'b', 't')), '[]') as outputs
  from pg_proc p join pg_type t on t.oid = p.prorettype
  where p.pronamespace = 'public'::regnamespace and p.prokind = 'f'
    and p.prorettype not in ('trigger'::regtype, 'event_trigger'::regtype)`

const loaded = new WeakMap<Database, Promise<Schema>>()

/** Returns the schema. It is read once for each database, because it only changes between starts. */
export function schemaOf(database: Database): Promise<Schema> {
  let schema = loaded.get(database)
  if (!schema) {
    schema = loadSchema(database)
    loaded.set(database, schema)
    // After a failed read, the next request retries it.
    schema.catch(() => loaded.delete(database))
  }
  return schema
}

function loadSchema(database: Database): Promise<Schema> {
  return database.asOwner(async (query) => {
    const rows = (await query<RelationRow>(RELATIONS)).rows
    const keys = (await query<ForeignKey>(FOREIGN_KEYS)).rows
    const functions = (await query<FunctionRow>(FUNCTIONS)).rows

    const byId = new Map(rows.map((row) => [row.id, { ...row, relation: makeRelation(row) }]))
    const origins = new Map(rows.flatMap((row) => (row.rule ? [[row.id, readOrigins(row.rule)]] : [])))
    linkRelations(byId, keys, origins)

    const schema: Schema = { relations: new Map(), functions: new Map() }
    for (const { kind, relation } of byId.values()) {
      if (kind !== 'type') schema.relations.set(relation.name, relation)
    }
    for (const row of functions) {
      const relation =
        row.outputs.length > 0
          ? makeRelation({ name: row.name, kind: 'type', columns: row.outputs, primary_key: [] })
          : byId.get(row.row_type)?.relation
      const returns = relation
        ? { kind: 'rows' as const, relation }
        : { kind: row.is_void ? ('void' as const) : ('value' as const) }
      const others = schema.functions.get(row.name) ?? []
      schema.functions.set(row.name, [...others, { ...row, returns }])
    }
    return schema
  })
}

function makeRelation(
  row: Pick<RelationRow, 'name' | 'kind' | 'primary_key'> & { columns: Column[] },
): Relation {
  const { name, kind, columns, primary_key } = row
  return {
    name,
    isView: kind === 'view',
    columns: new Map(columns.map((column) => [column.name, column])),
    primaryKey: primary_key,
    relationships: [],
  }
}

export function findRelation(schema: Schema, name: string): Relation {
  const relation = schema.relations.get(name)
  if (relation) return relation
  throw new HttpError(404, {
    code: 'PGRST205',
    message: `Could not find the table 'public.${name}' in the schema cache`,
  })
}

/**
 * Returns a column that a request's body or `on_conflict=` names. As in Supabase, an unknown column causes a
 * different error here than in a filter.
 */
export function findBodyColumn(relation: Relation, name: string): Column {
  const column = relation.columns.get(name)
  if (column) return column
  throw new HttpError(400, {
    code: 'PGRST204',
    message: `Could not find the '${name}' column of '${relation.name}' in the schema cache`,
  })
}
