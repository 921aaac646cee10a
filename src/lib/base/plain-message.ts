import { capitalize } from './capitalize'
import { CHUNK_ERROR } from './chunk-load-error'

type Wording = string | ((...found: string[]) => string)

/**
 * Error messages of browsers, the network and the database, and what users read instead. The rest of the
 * message after a match is dropped.
 */
const PLAIN: [RegExp, Wording][] = [
  [CHUNK_ERROR, 'This part of the app could not be loaded. Check your connection or refresh the page.'],
  [
    /Failed to fetch|fetch failed|Load failed|NetworkError|network error$|network connection was lost|connection appears to be offline|getaddrinfo|\bE(CONN|NOTFOUND|AI_AGAIN|TIMEDOUT|HOSTUNREACH)|socket hang up/,
    "Holvane can't be reached. Check your connection and try again.",
  ],
  [
    // A proxy's error page instead of a response, while the server behind it restarts.
    /<!doctype|<html|(Unexpected|Unrecognized) token '?<|Unexpected end of JSON|Bad Gateway|Service Unavailable|Gateway Time-?out|Internal Server Error|upstream connect|schema cache\. Retrying/i,
    "Holvane isn't responding. Please try again in a moment.",
  ],
  [
    /(statement|lock) timeout|deadlock detected|could not serialize|(aborted due to|signal) time/,
    'This took too long. Please try again.',
  ],
  [
    /JWT (expired|issued)|invalid JWT|Auth session missing|Invalid Refresh Token|^Unauthorized: (Invalid token|No authorization)/i,
    'Your session has ended. Please sign in again.',
  ],
  [/row-level security|permission denied for/, 'Your account is not allowed to do this.'],
  [/null value in column "(\w+)"/, (column) => `${nameField(column)} is missing.`],
  [
    /relation "(\w+)" violates check constraint "(\w+?)(?:_check\d*)?"/,
    (table, rule) =>
      rule.startsWith(`${table}_`)
        ? `${nameField(rule.slice(table.length + 1))} is not valid.`
        : "Something you entered isn't valid.",
  ],
  [/duplicate key value/, 'This already exists.'],
  [
    /update or delete on table .* violates foreign key/,
    "This can't be deleted, because something else uses it.",
  ],
  [
    /table "(\w+)" violates foreign key constraint "(\w+?)(?:_id)?_fkey"/,
    (table, rule) => `${nameField(rule.replace(`${table}_`, ''))} no longer exists. Refresh the page.`,
  ],
  [/value too long for type/, 'A text is too long.'],
  [/out of range for type|(integer|bigint) out of range|numeric field overflow/, 'A number is too big.'],
  [/invalid input (syntax|value) for/, "Something you entered isn't valid."],
  [/Cannot coerce the result to a single JSON object/, 'This no longer exists, or is not yours to change.'],
]

/** The parts of a schema's issue that `wordIssue` needs. */
type Issue = {
  code?: string
  message: string
  path?: PropertyKey[]
  origin?: string
  minimum?: number | bigint
  maximum?: number | bigint
}

/**
 * Returns an error message in plain words. Messages written by the app or its database functions stay as they
 * are, even if a technical part follows. On the admin and debug pages, all messages stay: their users look
 * for the cause.
 */
export function plainMessage(message: string): string {
  if (typeof window !== 'undefined' && /^\/(admin|debug)\b/.test(window.location.pathname)) return message
  const issue = readIssue(message)
  if (issue) return wordIssue(issue)
  for (const [raw, wording] of PLAIN) {
    const found = raw.exec(message)
    if (!found) continue
    const own = /^(?!\w*Error: ).*?: /.exec(message.slice(0, found.index))?.[0] ?? ''
    return own + (typeof wording === 'string' ? wording : wording(...found.slice(1)))
  }
  return message
}

/** Returns the first issue of a rejected input, which a server function throws as the JSON of all issues. */
function readIssue(message: string): Issue | null {
  if (!message.startsWith('[')) return null
  try {
    const [issue] = JSON.parse(message)
    return typeof issue?.message === 'string' ? issue : null
  } catch {
    return null
  }
}

/** Returns the message that the schema defines, or a plain one instead of the library's own. */
export function wordIssue({ code, message, path = [], origin, minimum, maximum }: Issue): string {
  if (!/^(Too (big|small):|Invalid |Unrecognized )/.test(message)) return message || 'Check your form'
  const field = path.findLast((part) => typeof part === 'string')
  const name = field ? nameField(field) : 'Something you entered'
  const unit = { string: ' characters', array: ' entries' }[origin ?? ''] ?? ''
  const verb = unit ? 'can have' : 'can be'
  if (code === 'too_big') return `${name} ${verb} at most ${maximum?.toLocaleString('en-PH')}${unit}.`
  if (code === 'too_small' && unit && minimum === 1) return `${name} is missing.`
  if (code === 'too_small')
    return `${name} must ${unit ? 'have' : 'be'} at least ${minimum?.toLocaleString('en-PH')}${unit}.`
  return `${name} is ${message.endsWith('undefined') ? 'missing' : 'not valid'}.`
}

/** Turns "cost_basis" and "costBasisPhp" into "Cost basis". */
function nameField(key: string): string {
  const words = key
    .replace(/([a-z])([A-Z])/g, '$1 $2')
    .replaceAll('_', ' ')
    .toLowerCase()
    .replace(/ (id|php)$/, '')
  return capitalize(words)
}
