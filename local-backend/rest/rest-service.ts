import type { Service } from '../backend.ts'
import { identifyCaller } from '../http/caller.ts'
import { Refusal } from '../http/responses.ts'
import { toRefusal } from './errors.ts'
import { answerFunctionRequest } from './function-requests.ts'
import { readPreferences } from './preferences.ts'
import { schemaOf } from './schema.ts'
import { answerTableRequest } from './table-requests.ts'

/** Tables, views and functions over HTTP: each request runs as its caller, in one transaction. */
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
      // It may have waited for its turn, and others wait for theirs. A write still counts for whoever has left.
      if (request.method === 'GET') request.signal.throwIfAborted()
      return name === 'rpc'
        ? answerFunctionRequest({ ...shared, query }, functionName)
        : answerTableRequest({ ...shared, query }, name)
    })
  } catch (error) {
    throw toRefusal(error, caller)
  }
}

function readPath(path: string): string[] {
  try {
    const names = path.slice(1).split('/').map(decodeURIComponent)
    if (names.length === (names[0] === 'rpc' ? 2 : 1)) return names
  } catch {
    // Not a text at all: refused like any other path that leads nowhere.
  }
  throw new Refusal(404, { code: 'PGRST125', message: 'Invalid path specified in request URL' })
}

/** True for one object, false for a list; other formats and schemas aren't served. */
function readFormat(headers: Headers): boolean {
  const schema = headers.get('accept-profile') ?? headers.get('content-profile') ?? 'public'
  if (schema !== 'public') {
    throw new Refusal(406, { code: 'PGRST106', message: 'The schema must be one of the following: public' })
  }
  const accept = headers.get('accept') ?? '*/*'
  if (accept === 'application/vnd.pgrst.object+json') return true
  if (/(^|[ ,])(\*\/\*|application\/\*|application\/json)/.test(accept)) return false
  throw new Refusal(406, {
    code: 'PGRST107',
    message: `None of these media types are available: ${accept}`,
  })
}
