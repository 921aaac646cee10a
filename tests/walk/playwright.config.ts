import { defineConfig } from '@playwright/test'
import journeys from '../../playwright.config.ts'

/** The journeys' build, but a start of its own: the walk is to meet the demo data as `npm start` lays them. */
export default defineConfig({
  ...journeys,
  testDir: '.',
  outputDir: '../../test-results',
  timeout: 1_800_000,
  projects: journeys.projects!.filter(({ name }) => name === 'phone'),
  webServer: { ...journeys.webServer, cwd: '../..' } as typeof journeys.webServer,
})
