import tailwindcss from '@tailwindcss/vite'
import { tanstackStart } from '@tanstack/react-start/plugin/vite'
import react from '@vitejs/plugin-react'
import { defineConfig } from 'vite'

const { env } = process
const siteUrl = env.SITE_URL || `http://localhost:${env.PORT || 3000}`

/** What both builds know of the deployment; secrets are never among it. */
const settings = {
  VITE_SUPABASE_URL: env.SUPABASE_URL,
  VITE_SUPABASE_PUBLISHABLE_KEY: env.SUPABASE_PUBLISHABLE_KEY,
  VITE_OAUTH_BROKER_URL: env.OAUTH_BROKER_URL,
  VITE_SITE_URL: siteUrl,
  VITE_SHARE_IMAGE_URL: env.SHARE_IMAGE_URL || `${siteUrl}/share.png`,
  VITE_SUPPORT_EMAIL: env.SUPPORT_EMAIL || 'support@holvane.test',
  VITE_PREVIEW_HOSTS: env.PREVIEW_HOSTS,
  VITE_BUILD_ID: env.BUILD_ID || Date.now().toString(36),
}

export default defineConfig({
  define: Object.fromEntries(
    Object.entries(settings).map(([name, value]) => [`import.meta.env.${name}`, JSON.stringify(value ?? '')]),
  ),
  resolve: { tsconfigPaths: true },
  build: { outDir: env.BUILD_DIR || 'dist', emptyOutDir: true, chunkSizeWarningLimit: 800 },
  server: { port: Number(env.PORT || 3000), host: env.HOST || '127.0.0.1', strictPort: true },
  plugins: [
    tailwindcss(),
    tanstackStart({
      router: {
        quoteStyle: 'single',
        semicolons: false,
        // A page's loader, with the queries it imports, travels with the page instead of with the frame.
        codeSplittingOptions: {
          defaultBehavior: [['loader', 'component'], ['errorComponent'], ['notFoundComponent']],
        },
      },
      // Callers outside a page, and logs, meet a name instead of a hash.
      serverFns: {
        generateFunctionId: ({ functionName }) => functionName.replace(/_createServerFn_handler$/, ''),
      },
    }),
    react(),
  ],
})
