import { globSync, readFileSync } from 'node:fs'
import { findBuilds } from '../../../scripts/builds'
import { readBackendEnv } from '../backend'
import { expect, test } from '../page'
import { settings } from '../settings'

// The build itself fails when a page imports a `.server` file. These tests find what that rule misses.

const read = (file: string) => readFileSync(file, 'utf8')

/** Returns the matches in everything that a visitor can load: built files, and a page from the server. */
async function findInPublicFiles(pattern: RegExp, baseURL?: string) {
  const files = globSync(
    `${findBuilds(settings.BUILD_DIR)[0]}/client/**/*.{js,css,map,json,html,webmanifest}`,
  )
  const texts = [...files.map(read), await (await fetch(`${baseURL}/`)).text()]
  return [...new Set(texts.flatMap((text) => text.match(pattern) ?? []))]
}

test('browsers get the publishable key and no secret', async ({ baseURL }) => {
  const { SUPABASE_PUBLISHABLE_KEY, SUPABASE_SERVICE_ROLE_KEY, BRENVIK_API_KEY } = readBackendEnv()
  const stored = ['jwt-secret', 'fanout-secret', 'hook-secret', 'vapid-key', 'demo-password'].map((name) =>
    read(`${settings.DATA_DIR}/${name}`).trim(),
  )
  const keys = [SUPABASE_PUBLISHABLE_KEY, SUPABASE_SERVICE_ROLE_KEY, BRENVIK_API_KEY, ...stored]
  const anyKey = new RegExp(keys.join('|'), 'g')
  expect(await findInPublicFiles(anyKey, baseURL)).toEqual([SUPABASE_PUBLISHABLE_KEY])
})

test('browsers get no code that reads the server’s settings or needs Node.js', async ({ baseURL }) => {
  const names = globSync('src/**/*.{ts,tsx}').flatMap(
    (file) => read(file).match(/(?<=process\.env\.)[A-Z_]+/g) ?? [],
  )
  expect(names).toContain('SCRYDEX_API_KEY')
  const signs = [
    // A console may tell admins the name of a setting; only code reads it as a property.
    String.raw`\.(${names.join('|')})\b`,
    'SUPABASE_SERVICE_ROLE_KEY',
    String.raw`process\.env`,
    // The bundler's placeholder for a module of Node.js.
    'browser[-_]external',
    'sourceMappingURL=',
  ]
  expect(await findInPublicFiles(new RegExp(signs.join('|'), 'g'), baseURL)).toEqual([])
})
