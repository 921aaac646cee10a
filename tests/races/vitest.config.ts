/*
 * Runs the race and access tests against one Postgres that the global setup starts once.
 */
import { defineConfig } from 'vitest/config'

export default defineConfig({
  resolve: { tsconfigPaths: true },
  test: {
    include: ['tests/races/**/*.race.ts', 'tests/access/**/*.test.ts'],
    globalSetup: 'tests/races/start-server.ts',
    maxWorkers: 4,
    hookTimeout: 60_000,
    testTimeout: 60_000,
  },
})
