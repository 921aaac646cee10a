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
    // Each test file with a backend runs a whole Postgres, so more workers would only slow each other down.
    maxWorkers: '50%',
    // After a schema change, the first test backends rebuild the schema, in all workers at the same time.
    hookTimeout: 120_000,
    // Many tests use a whole backend, which can take seconds on a busy machine.
    testTimeout: 120_000,
  },
})
