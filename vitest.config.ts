import { defineConfig } from 'vitest/config'

export default defineConfig({
  resolve: { tsconfigPaths: true },
  test: {
    include: [
      'src/**/*.test.{ts,tsx}',
      'local-backend/**/*.test.ts',
      'scripts/**/*.test.ts',
      'tests/**/*.test.ts',
    ],
    environment: 'node',
    // Each file with a backend holds a whole Postgres: more at once only makes all of them slow.
    maxWorkers: '50%',
    // The first test backend after a change of the schema builds it anew, all workers at once.
    hookTimeout: 120_000,
    // Each of these tests walks through a whole backend: on a busy machine that takes seconds, not milliseconds.
    testTimeout: 120_000,
  },
})
