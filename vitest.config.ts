import { defineConfig } from 'vitest/config'

export default defineConfig({
  resolve: { tsconfigPaths: true },
  test: {
    include: [
      'src/**/*.test.{ts,tsx}',
      'local-backend/**/*.test.ts',
      'scripts/**/*.test.ts',
      'tests/access/**/*.test.ts',
    ],
    environment: 'node',
    // The first test backend after a change of the schema builds it anew, all workers at once.
    hookTimeout: 30_000,
  },
})
