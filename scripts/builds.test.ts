/*
 * Checks how builds are made, ordered, pruned and served, using real folders in a temporary
 * directory. Vite is mocked, so `writeBuild` supplies what it would have written: one script and a
 * tiny server. Modification times stand for the last use, and both tests read the outcome through
 * `findBuilds`.
 */
import { existsSync, mkdirSync, mkdtempSync, rmSync, utimesSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { createBuilder } from 'vite'
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { buildApp } from './build.ts'
import { findBuilds, keepBuild } from './builds.ts'
import { serveApp } from './serve.ts'

vi.mock('vite')

let folder: string
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'holvane-builds-'))
  return () => rmSync(folder, { recursive: true, force: true })
})

function writeBuild(place: string, script: string) {
  mkdirSync(join(place, 'client/assets'), { recursive: true })
  mkdirSync(join(place, 'server'))
  writeFileSync(join(place, 'client/assets', script), `/* ${script} */`)
  writeFileSync(join(place, 'server/server.js'), 'export default { fetch: () => new Response("a page") }')
  return place
}

/** Writes builds of earlier days, and returns their paths, the oldest first. */
function makeOldBuilds(count: number) {
  return Array.from({ length: count }, (_, day) => {
    // Padding gives 16 hexadecimal digits, such as fifteen times `a` and then `0`, because
    // `findBuilds` ignores other names.
    const build = writeBuild(join(folder, String(day).padStart(16, 'a')), `${day}.js`)
    // The times are seconds after the start of 1970, so each of these builds is older than the
    // hour that `keepBuild` spares.
    utimesSync(build, day, day)
    return build
  })
}

test('pages of the last five served builds still find their scripts', async () => {
  const builds = makeOldBuilds(8)
  const current = builds[2]!
  keepBuild(current)
  // Marking build 2 moves it to the front. Builds 7, 6, 5 and 4 fill the other four places, and 3,
  // 1 and 0 are removed.
  expect(findBuilds(folder)).toEqual([current, ...builds.slice(-4).reverse()])

  const server = await serveApp(current, '127.0.0.1', 0)
  onTestFinished(() => server.close(true))
  const read = async (script: string) => (await fetch(new URL(`/assets/${script}`, server.url))).text()
  expect([await read('2.js'), await read('7.js'), await read('0.js')]).toEqual([
    '/* 2.js */',
    '/* 7.js */',
    'a page',
  ])
})

test('an interrupted build is never served, and concurrent starts share one build', async () => {
  const [served] = makeOldBuilds(1)
  const stopHalfWay = vi.fn(async ({ build }: { build: { outDir: string } }) => {
    writeBuild(build.outDir, 'half.js')
    throw new Error('stopped')
  })
  vi.mocked(createBuilder).mockImplementation(stopHalfWay as never)
  await expect(buildApp(folder)).rejects.toThrow('stopped')
  expect(findBuilds(folder)).toEqual([served])

  const finish = async ({ build }: { build: { outDir: string } }) => ({
    buildApp: async () => writeBuild(build.outDir, 'new.js'),
  })
  vi.mocked(createBuilder).mockImplementation(finish as never)
  // Both calls find no build and write their own drafts. The second rename fails because the
  // target folder has files by then, and `buildApp` returns the existing build instead of
  // throwing.
  const [build, other] = await Promise.all([buildApp(folder), buildApp(folder)])
  expect(other).toBe(build)
  expect(existsSync(join(build, 'client/assets/new.js.br'))).toBe(true)
  expect(findBuilds(folder)).toEqual([build, served])
})
