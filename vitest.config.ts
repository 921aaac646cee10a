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
    // Each test file with a backend runs a whole Postgres: more of them at once would only slow down all.
    maxWorkers: '50%',
    // After a change of the schema, the first test backends have to rebuild it, in all workers at once.
    hookTimeout: 120_000,
    // Many tests go through a whole backend: on a busy machine, that takes seconds, not milliseconds.
    testTimeout: 120_000,
  },
})
