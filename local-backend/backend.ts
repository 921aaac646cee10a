import type { Database } from './database/database.ts'
import type { Settings } from './settings.ts'

/** The settings and the database, which all parts of the backend share. */
export interface Backend {
  settings: Settings
  database: Database
}

/** Handles all requests below one path prefix; `path` is what follows the prefix, still encoded. */
export type Service = (request: Request, path: string, backend: Backend) => Promise<Response>
