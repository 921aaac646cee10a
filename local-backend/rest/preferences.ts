import { HttpError } from '../http/responses.ts'

export interface Preferences {
  /** Whether the response contains the changed rows, not only a status. */
  returnRows: boolean
  countRows: boolean
  onDuplicate?: 'merge' | 'ignore'
  /** Whether a key that is missing in some rows of a list takes the column's default instead of null. */
  fillDefaults: boolean
}

export function readPreferences(header: string | null): Preferences {
  const preferences: Preferences = { returnRows: false, countRows: false, fillDefaults: false }
  for (const part of (header ?? '').split(',').map((p) => p.trim())) {
    if (part === 'return=representation') preferences.returnRows = true
    else if (part === 'count=exact') preferences.countRows = true
    else if (part === 'resolution=merge-duplicates') preferences.onDuplicate = 'merge'
    else if (part === 'resolution=ignore-duplicates') preferences.onDuplicate = 'ignore'
    else if (part === 'missing=default') preferences.fillDefaults = true
    else if (part !== '' && part !== 'return=minimal' && part !== 'missing=null') {
      throw new HttpError(400, {
        code: 'PGRST122',
        message: 'Invalid preferences given',
        details: `Not supported: ${part}`,
      })
    }
  }
  return preferences
}
