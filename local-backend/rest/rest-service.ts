import type { Service } from '../backend.ts'
import { identifyCaller } from '../http/caller.ts'
import { HttpError } from '../http/responses.ts'
import { toHttpError } from './errors.ts'
import { handleFunctionRequest } from './function-requests.ts'
import { readPreferences } from './preferences.ts'
import { schemaOf } from './schema.ts'
import { handleTableRequest } from './table-requests.ts'

/** Serves tables, views and functions over HTTP. Each request runs as its caller, in one transaction. */
export const restService: Service = async (request, path, backend) => {
  const caller = identifyCaller(request, backend.settings.jwtSecret)
  try {
    const [name = '', functionName = ''] = readPath(path)
    const shared = {
      method: request.method,
      parameters: [...new URL(request.url).searchParams],
      preferences: readPreferences(request.headers.get('prefer')),
      wantsObject: readFormat(request.headers),
      body: await request.text(),
      schema: await schemaOf(backend.database),
    }
    return await backend.database.as(caller, async (query) => {
      // Skips reads whose clients disconnected while queueing, since others are waiting. Writes still run.
      if (request.method === 'GET') request.signal.throwIfAborted()
      return name === 'rpc'
        ? handleFunctionRequest({ ...shared, query }, functionName)
        : handleTableRequest({ ...shared, query }, name)
    })
  } catch (error) {
    throw toHttpError(error, caller)
  }
}

function readPath(path: string): string[] {
  try {
    const names = path.slice(1).split('/').map(decodeURIComponent)
    if (names.length === (names[0] === 'rpc' ? 2 : 1)) return names
  } catch {
    // A path with invalid encoding is refused like an unknown one.
  }
  throw new HttpError(404, { code: 'PGRST125', message: 'Invalid path specified in request URL' })
}

/** Returns true if the client wants one object, false for a list. Throws for other formats and schemas. */
function readFormat(headers: Headers): boolean {
  const schema = headers.get('accept-profile') ?? headers.get('content-profile') ?? 'public'
  if (schema !== 'public') {
    throw new HttpError(406, { code: 'PGRST106', message: 'The schema must be one of the following: public' })
  }
  const accept = headers.get('accept') ?? '*/*'
  if (accept === 'application/vnd.pgrst.object+json') return true
  if (/(^|[ ,])(\*\/\*|application\/\*|application\/json)/.test(accept)) return false
  throw new HttpError(406, {
    code: 'PGRST107',
    message: `None of these media types are available: ${accept}`,
  })
}
