import { defineConfig, devices } from '@playwright/test'
import { findChromium } from './scripts/chromium.ts'

/** `npm test` picks free ports and a new data folder; run alone, the journeys take these. */
export const settings = {
  PORT: process.env.PORT || '3105',
  BACKEND_PORT: process.env.BACKEND_PORT || '54105',
  DATA_DIR: process.env.DATA_DIR || 'node_modules/.cache/journeys/data',
  BUILD_DIR: process.env.BUILD_DIR || 'node_modules/.cache/journeys/dist',
  DEMO_PASSWORD: 'journey-Pass-1',
}

export default defineConfig({
  testDir: 'tests/journeys',
  outputDir: 'test-results',
  fullyParallel: true,
  workers: 4,
  forbidOnly: Boolean(process.env.CI),
  reporter: 'list',
  expect: { timeout: 10_000 },
  use: {
    baseURL: `http://localhost:${settings.PORT}`,
    screenshot: 'only-on-failure',
    trace: 'retain-on-failure',
    launchOptions: {
      executablePath: findChromium(),
      args: [
        '--disable-background-networking',
        '--disable-component-update',
        '--disable-sync',
        '--disable-quic',
      ],
    },
  },
  projects: [
    { name: 'phone', use: { ...devices['Pixel 7'], viewport: { width: 390, height: 844 } } },
    {
      name: 'desktop',
      use: { viewport: { width: 1280, height: 800 } },
      // What does not depend on the screen's size runs once, on the phone.
      grep: /@desktop/,
    },
  ],
  webServer: {
    command: 'node scripts/run.mjs start',
    url: `http://localhost:${settings.PORT}`,
    env: settings,
    stdout: 'ignore',
    timeout: 120_000,
    gracefulShutdown: { signal: 'SIGTERM', timeout: 5000 },
  },
})
