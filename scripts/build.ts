// `npm run build`: builds the app in advance, beside the build that is served. The next start switches to it.
import { createHash } from 'node:crypto'
import {
  accessSync,
  constants,
  existsSync,
  globSync,
  mkdirSync,
  readFileSync,
  renameSync,
  rmSync,
} from 'node:fs'
import { join } from 'node:path'
import { createBuilder } from 'vite'
import { readBuildSettings } from './build-settings.ts'
import { nameDraft } from './builds.ts'
import { compressBuiltFiles } from './compression.ts'
import { provideLocalSettings } from './local-settings.ts'

const SOURCES = [
  'src/**/*.*',
  'public/**/*.*',
  'package-lock.json',
  'vite.config.ts',
  'scripts/script-groups.ts',
]

/** Builds the app for the settings in the environment, unless that build exists. Returns its folder. */
export async function buildApp(folder = process.env.BUILD_DIR || 'dist'): Promise<string> {
  const hash = createHash('sha256')
  for (const file of SOURCES.flatMap((pattern) => globSync(pattern)).sort()) {
    hash.update(file).update(readFileSync(file))
  }
  hash.update(JSON.stringify(readBuildSettings()))
  const id = hash.digest('hex').slice(0, 16)
  const build = join(folder, id)
  if (existsSync(build)) return build

  requireWritable(folder)
  console.log('Building the app…')
  process.env.BUILD_ID ||= id
  const draft = nameDraft(folder)
  try {
    const builder = await createBuilder({ logLevel: 'warn', build: { outDir: draft } })
    await builder.buildApp()
    await compressBuiltFiles(join(draft, 'client/assets'))
    renameSync(draft, build)
  } catch (error) {
    // If several processes build concurrently, all of them use the build that is ready first.
    if (!existsSync(build)) throw error
  } finally {
    rmSync(draft, { recursive: true, force: true })
  }
  return build
}

function requireWritable(folder: string) {
  try {
    mkdirSync(folder, { recursive: true })
    accessSync(folder, constants.W_OK)
  } catch (error) {
    console.error(`BUILD_DIR has to be a folder that you can write. ${(error as Error).message}`)
    process.exit(1)
  }
}

if (import.meta.main) {
  if (!process.env.SUPABASE_URL) provideLocalSettings()
  await buildApp()
}
