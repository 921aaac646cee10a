import { mkdirSync } from 'node:fs'
import { join } from 'node:path'
import { DatabaseSync } from 'node:sqlite'

// Kept, because the lock ends with the object.
let lock: DatabaseSync | undefined

/**
 * Two processes on one folder would destroy its database. False when another one has it. SQLite is used for the
 * operating system's lock alone, which Node.js does not offer by itself: no crash leaves it behind.
 */
export function lockDataFolder(dataDir: string): boolean {
  mkdirSync(dataDir, { recursive: true, mode: 0o700 })
  // One that was just asked to end gets the time to close its files.
  lock = new DatabaseSync(join(dataDir, 'lock'), { timeout: 5000 })
  try {
    lock.exec('begin exclusive')
    return true
  } catch {
    return false
  }
}
