import { globSync } from 'node:fs'

const TESTS = '{src,tests,local-backend,scripts}/**/*.{test,spec}.{ts,tsx}'

/** Paths that belong to an area, but aren't in a folder with its name. */
const ELSEWHERE: Record<string, string[]> = {
  app: ['src/server.'],
  backend: ['local-backend/', 'tests/server-functions/'],
  decks: ['src/lib/deck-parser', 'src/lib/dozad-cards', 'src/lib/one-piece-cards', 'src/data/starter-decks/'],
  simulator: ['ai', 'keywords', 'prompts', 'rules', 'test-runner'].map((name) => `src/lib/dozad-${name}`),
}

/** Returns the test files of an area or of one feature: both are names of folders. */
export function findTestsOf(area: string): string[] {
  const paths = Object.hasOwn(ELSEWHERE, area) ? ELSEWHERE[area]! : []
  const files = globSync(TESTS)
    .map((file) => file.replaceAll('\\', '/'))
    .filter((file) => file.includes(`/${area}/`) || paths.some((path) => file.startsWith(path)))
  if (files.length > 0) return files
  console.error(`No folder named "${area}" holds a test. The README lists the areas.`)
  process.exit(1)
}
