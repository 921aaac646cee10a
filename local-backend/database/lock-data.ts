import { mkdirSync } from 'node:fs'
import { join } from 'node:path'
import { DatabaseSync } from 'node:sqlite'

// A module variable, because the lock ends when the object is garbage-collected.
let lock: DatabaseSync | undefined

/**
 * Locks the data folder, or returns false if another process has locked it: two processes would destroy its
 * database. SQLite only provides the operating system's file lock, which Node.js doesn't offer itself and
 * which is released even after a crash.
 */
export function lockDataFolder(dataDir: string): boolean {
  mkdirSync(dataDir, { recursive: true, mode: 0o700 })
  // Waits up to five seconds, because a process that is just ending may still have the lock.
  lock = new DatabaseSync(join(dataDir, 'lock'), { timeout: 5000 })
  try {
    lock.exec('begin exclusive')
    return true
  } catch {
    return false
  }
}
