import { defineConfig } from '@playwright/test'
import journeys from '../../playwright.config.ts'

/** Uses the journeys' build, but starts its own app: the walk needs the demo data of a fresh `npm start`. */
export default defineConfig({
  ...journeys,
  testDir: '.',
  outputDir: '../../test-results',
  timeout: 1_800_000,
  projects: journeys.projects!.filter(({ name }) => name === 'phone'),
  webServer: { ...journeys.webServer, cwd: '../..' } as typeof journeys.webServer,
})
