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
        // Drops each file from its own preload list: the import fetches it anyway, and these entries would
        // add 2 KB to the frame.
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
        // A page's loader, with the queries that it imports, is loaded with the page instead of with the
        // frame. The error screen stays in the frame, because it has to work when nothing more can be loaded.
        codeSplittingOptions: { defaultBehavior: [['loader', 'component'], ['notFoundComponent']] },
      },
      // Uses names instead of hashes in the URLs of server functions, for readable logs and for callers other
      // than pages.
      serverFns: {
        generateFunctionId: ({ functionName }) => functionName.replace(/_createServerFn_handler$/, ''),
      },
    }),
    react(),
    {
      // Bundles packages into the server's build, because an update replaces the installed ones while the
      // site is still running.
      name: 'server-without-packages',
      apply: 'build',
      config: () => ({ environments: { ssr: { resolve: { noExternal: true } } } }),
    },
  ],
})
