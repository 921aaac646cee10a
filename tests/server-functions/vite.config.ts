import { fileURLToPath } from 'node:url'
import { mergeConfig } from 'vite'
import app from '../../vite.config.ts'

const functions = fileURLToPath(new URL('who-am-i.ts', import.meta.url))

/** The app with one more server function, which no page calls. */
export default mergeConfig(app, {
  plugins: [
    {
      name: 'server-functions-of-the-tests',
      enforce: 'pre',
      transform: (code: string, id: string) =>
        id.endsWith('/src/router.tsx') ? `import ${JSON.stringify(functions)}\n${code}` : undefined,
    },
  ],
})
