import { randomUUID } from 'node:crypto'
import { globSync, renameSync, rmSync, statSync, utimesSync } from 'node:fs'
import { dirname, join } from 'node:path'

/** Pages that were opened before an update go on with the scripts of their own build. */
const KEPT_BUILDS = 5
const BUILDS = '[0-9a-f]'.repeat(16)
const MINUTE = 60_000
const HOUR = 60 * MINUTE

/** Where a build is made. It gets its name when it is complete, so an interrupted one is never taken for a build. */
export const nameDraft = (folder: string) => join(folder, `draft-${randomUUID()}`)

/** The builds of a folder, the one that was served last first. */
export const findBuilds = (folder: string) => findByUse(folder, BUILDS).map(({ path }) => path)

/** Marks a build as served for as long as this process runs, and removes those that were last served long ago. */
export function keepBuild(build: string) {
  const folder = dirname(build)
  mark(build)
  setInterval(() => mark(build), MINUTE).unref()

  // What was touched lately belongs to another start, or to a site that shares the folder.
  const isOld = ({ usedAt }: { usedAt: number }) => Date.now() - usedAt > HOUR
  try {
    for (const { path } of findByUse(folder, 'draft-*').filter(isOld)) rmSync(path, { recursive: true })
    for (const { path } of findByUse(folder, BUILDS).slice(KEPT_BUILDS).filter(isOld)) {
      // Removed under another name: an interruption must not leave half a build.
      const remains = nameDraft(folder)
      renameSync(path, remains)
      rmSync(remains, { recursive: true })
    }
  } catch {
    // Somebody else's builds, or another start was faster.
  }
}

function mark(build: string) {
  try {
    utimesSync(build, new Date(), new Date())
  } catch {
    // A folder that may only be read keeps its builds anyway.
  }
}

function findByUse(folder: string, pattern: string) {
  return globSync(pattern, { cwd: folder })
    .map((name) => join(folder, name))
    .map((path) => ({ path, usedAt: statSync(path, { throwIfNoEntry: false })?.mtimeMs ?? 0 }))
    .sort((a, b) => b.usedAt - a.usedAt)
}
