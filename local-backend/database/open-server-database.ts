import type { Database } from './database.ts'
import type { OpenedDatabase } from './open-database.ts'
import { readSchema, updateSchema } from './schema.ts'
import { ServerDatabase } from './server-database.ts'

const INSPECT = `
  select current_setting('server_version_num')::int >= 150000 as "isRecent",
    -- Superusers can do everything. Other users need these rights, and the three roles with admin option.
    (select rolsuper from pg_roles where rolname = current_user) or (
      (select rolcreaterole from pg_roles where rolname = current_user) and
      has_database_privilege(current_database(), 'create') and has_schema_privilege('public', 'create') and (
        select count(*) = 3 from pg_roles r where r.rolname in ('anon', 'authenticated', 'service_role')
          and pg_has_role(r.oid, 'member with admin option') and r.rolbypassrls = (r.rolname = 'service_role'))
    ) as "hasRights",
    obj_description(to_regnamespace('migrations'), 'pg_namespace') as content,
    exists (select from pg_class c where c.relkind in ('r', 'p', 'v', 'm', 'f')
      and c.relnamespace::regnamespace::text !~ '^(pg_|information_schema)'
      and not exists (select from pg_depend d where d.objid = c.oid and d.deptype = 'e')) as "hasTables"`

interface Inspection {
  isRecent: boolean
  hasRights: boolean
  /** The kind of data in this database, as noted by an earlier start; null if there was none. */
  content: string | null
  hasTables: boolean
}

/**
 * Opens the database at the URL and applies new migrations; `fill` adds demo data to a new database. For an
 * unsuitable database, this throws before it changes anything.
 */
export async function openServerDatabase(
  url: string,
  fill?: (database: Database) => Promise<void>,
  schema = readSchema(),
): Promise<OpenedDatabase> {
  const database = await ServerDatabase.connect(url)
  try {
    const { rows } = await database.query<Inspection>(INSPECT)
    const { isRecent, hasRights, content, hasTables } = rows[0]!
    if (!isRecent) throw new Error('It needs Postgres 15 or newer.')
    if (!hasRights)
      throw new Error('Its role lacks rights: docs/deploying.md has the commands that give them.')
    if (!content && hasTables)
      throw new Error('It holds tables of something else. Name a database of its own.')
    const wanted = fill ? 'demo data' : 'real data'
    if (content && content !== wanted) throw new Error(`It holds ${content}, and DATA_DIR is for ${wanted}.`)

    const note = (text: string) => database.exec(`comment on schema migrations is '${text}'`)
    if (!content) {
      await database.exec('create schema migrations')
      await note(fill ? 'a demo whose first start was cut off' : wanted)
    }
    await updateSchema(database, schema)
    if (!content && fill) {
      await fill(database)
      await note(wanted)
    }
    return { database }
  } catch (error) {
    await database.close()
    throw error
  }
}
