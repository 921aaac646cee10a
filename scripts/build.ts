import { createHash } from 'node:crypto'
import { existsSync, globSync, readFileSync, symlinkSync, writeFileSync } from 'node:fs'
import { join, relative, resolve } from 'node:path'
import { createBuilder } from 'vite'
import { readBuildSettings } from './build-settings.ts'
import { compressBuiltFiles } from './compression.ts'

const SOURCES = [
  'src/**/*.*',
  'public/**/*.*',
  'package-lock.json',
  'vite.config.ts',
  'scripts/script-groups.ts',
]

/** Builds the app for the settings in the environment, unless that is what the folder already holds. */
export async function buildApp(folder: string) {
  const hash = createHash('sha256')
  for (const file of SOURCES.flatMap((pattern) => globSync(pattern)).sort()) {
    hash.update(file).update(readFileSync(file))
  }
  hash.update(JSON.stringify(readBuildSettings()))
  const current = hash.digest('hex').slice(0, 16)

  const stamp = join(folder, 'built-from')
  if (existsSync(stamp) && readFileSync(stamp, 'utf8') === current) return
  process.env.BUILD_ID ||= current
  const builder = await createBuilder({ logLevel: 'warn' })
  await builder.buildApp()
  await compressBuiltFiles(join(folder, 'client/assets'))
  // The server loads packages at run time, and from elsewhere it would find none.
  const packages = join(folder, 'node_modules')
  if (relative('.', folder).startsWith('..') && !existsSync(packages))
    symlinkSync(resolve('node_modules'), packages)
  writeFileSync(stamp, current)
}

if (import.meta.main) await buildApp(process.env.BUILD_DIR || 'dist')
