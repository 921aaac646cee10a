import { availableParallelism } from 'node:os'
import { defineConfig, devices } from '@playwright/test'
import { findChromium } from './scripts/chromium.ts'
import { settings } from './tests/journeys/settings.ts'

// This list replaces Playwright's own list, so it repeats the entries of that list that matter here.
const UNWANTED_FEATURES = [
  // The address bar renders suggestions as web pages, which costs each new window three seconds of CPU time.
  ...['WebUIOmniboxPopup', 'WebUIOmniboxAimPopup', 'AimEnabled'],
  // These send requests to the browser's maker.
  ...['MediaRouter', 'OptimizationHints', 'NetworkTimeServiceQuerying', 'PreconnectToSearch', 'LensOverlay'],
  // These interfere with Playwright's control of a page.
  ...['AvoidUnnecessaryBeforeUnloadCheckSync', 'AvoidCorsURLLoaderRestartOnRedirect', 'PaintHolding'],
  ...[
    'DestroyProfileOnBrowserClose',
    'ThirdPartyStoragePartitioning',
    'HttpsUpgrades',
    'HttpsFirstBalancedModeAutoEnable',
  ],
]

export default defineConfig({
  testDir: 'tests/journeys',
  outputDir: 'test-results',
  fullyParallel: true,
  // Each worker runs a browser with several processes, and the app and its backend need cores, too.
  workers: Math.max(1, Math.floor(availableParallelism() / 2)),
  // Only a hang reaches these timeouts, however busy the machine is. There are no retries, because a journey
  // that fails only sometimes has a bug.
  timeout: 240_000,
  retries: 0,
  forbidOnly: Boolean(process.env.CI),
  reporter: 'list',
  expect: { timeout: 30_000 },
  use: {
    baseURL: `http://localhost:${settings.PORT}`,
    actionTimeout: 45_000,
    // Far from the server's time zone, so that anything rendered in the browser's time zone fails to hydrate.
    timezoneId: 'America/Los_Angeles',
    screenshot: 'only-on-failure',
    // Recording traces takes a third of the run's time. To get them, add --trace=on.
    trace: 'off',
    launchOptions: {
      executablePath: findChromium(),
      args: [
        '--disable-background-networking',
        '--disable-component-update',
        '--disable-sync',
        '--disable-quic',
        `--disable-features=${UNWANTED_FEATURES}`,
      ],
    },
  },
  projects: [
    {
      name: 'phone',
      use: { ...devices['Pixel 7'], viewport: { width: 390, height: 844 }, deviceScaleFactor: 1 },
    },
    {
      name: 'desktop',
      use: { viewport: { width: 1280, height: 800 } },
      // Only tests that depend on the screen's size have this tag. The others run once, on the phone.
      grep: /@desktop/,
    },
  ],
  webServer: {
    command: 'node scripts/run.mjs start-for-journeys',
    url: `http://localhost:${settings.PORT}`,
    env: settings,
    stdout: 'ignore',
    timeout: 600_000,
    gracefulShutdown: { signal: 'SIGTERM', timeout: 5000 },
  },
})
