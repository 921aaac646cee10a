import tailwindcss from '@tailwindcss/vite'
import { tanstackStart } from '@tanstack/react-start/plugin/vite'
import react from '@vitejs/plugin-react'
import { defineConfig } from 'vite'
import { readBuildSettings } from './scripts/build-settings.ts'
import { SCRIPT_GROUPS } from './scripts/script-groups.ts'

const { env } = process

export default defineConfig({
  define: Object.fromEntries(
    Object.entries(readBuildSettings()).map(([name, value]) => [
      `import.meta.env.${name}`,
      JSON.stringify(value),
    ]),
  ),
  resolve: { tsconfigPaths: true },
  build: { outDir: env.BUILD_DIR || 'dist', emptyOutDir: true, chunkSizeWarningLimit: 800 },
  environments: {
    client: {
      build: {
        rolldownOptions: { output: { codeSplitting: { groups: SCRIPT_GROUPS } } },
        // An import fetches its own file at once. With each of them in the preload lists, too, the frame is 2 KB heavier.
        modulePreload: { resolveDependencies: (file, deps) => deps.filter((dep) => dep !== file) },
      },
    },
  },
  server: { port: Number(env.PORT || 3000), host: env.HOST || '127.0.0.1', strictPort: true },
  plugins: [
    tailwindcss(),
    tanstackStart({
      router: {
        quoteStyle: 'single',
        semicolons: false,
        // A page's loader, with the queries it imports, travels with the page instead of with the frame. Its error screen
        // is there when nothing more can be loaded.
        codeSplittingOptions: { defaultBehavior: [['loader', 'component'], ['notFoundComponent']] },
      },
      // Callers outside a page, and logs, meet a name instead of a hash.
      serverFns: {
        generateFunctionId: ({ functionName }) => functionName.replace(/_createServerFn_handler$/, ''),
      },
    }),
    react(),
    {
      // An update installs other packages while the site is still served.
      name: 'server-without-packages',
      apply: 'build',
      config: () => ({ environments: { ssr: { resolve: { noExternal: true } } } }),
    },
  ],
})
