import { randomUUID } from 'node:crypto'
import { globSync, renameSync, rmSync, statSync, utimesSync } from 'node:fs'
import { dirname, join } from 'node:path'

/** Old builds are kept because pages that were opened before an update still load their own scripts. */
const KEPT_BUILDS = 5
const BUILDS = '[0-9a-f]'.repeat(16)
const MINUTE = 60_000
const HOUR = 60 * MINUTE

/**
 * Returns the path of a temporary folder for a new build. The folder is renamed when the build is complete,
 * so an interrupted one is never taken for a build.
 */
export const nameDraft = (folder: string) => join(folder, `draft-${randomUUID()}`)

/** Returns the builds in a folder, the most recently served first. */
export const findBuilds = (folder: string) => findByUse(folder, BUILDS).map(({ path }) => path)

/** Marks a build as served while this process runs, and removes builds that were last served long ago. */
export function keepBuild(build: string) {
  const folder = dirname(build)
  mark(build)
  setInterval(() => mark(build), MINUTE).unref()

  // Recently used builds and drafts may belong to another process, or to another site that shares the folder.
  const isOld = ({ usedAt }: { usedAt: number }) => Date.now() - usedAt > HOUR
  try {
    for (const { path } of findByUse(folder, 'draft-*').filter(isOld)) rmSync(path, { recursive: true })
    for (const { path } of findByUse(folder, BUILDS).slice(KEPT_BUILDS).filter(isOld)) {
      // Renamed before it is removed: an interruption must not leave half a build.
      const remains = nameDraft(folder)
      renameSync(path, remains)
      rmSync(remains, { recursive: true })
    }
  } catch {
    // The builds belong to another user, or another process has already removed them.
  }
}

function mark(build: string) {
  try {
    utimesSync(build, new Date(), new Date())
  } catch {
    // In a read-only folder, no build can be removed anyway.
  }
}

function findByUse(folder: string, pattern: string) {
  return globSync(pattern, { cwd: folder })
    .map((name) => join(folder, name))
    .map((path) => ({ path, usedAt: statSync(path, { throwIfNoEntry: false })?.mtimeMs ?? 0 }))
    .sort((a, b) => b.usedAt - a.usedAt)
}
