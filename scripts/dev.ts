// `npm run dev`: the app with hot reload, against the same local backend as `npm start`.
import { createServer } from 'vite'
import { readBuildSettings } from './build-settings.ts'
import { requireFreePort } from './ports.ts'
import { provideBackend } from './with-backend.ts'

const PORT = process.env.PORT || '3000'

await requireFreePort('PORT', Number(PORT))
const backend = provideBackend()
await backend.ready
const server = await createServer()
await server.listen()
backend.onAppListening?.()
// Prints the same host name as `npm start`, because browsers keep a separate session for 127.0.0.1.
console.log(`Holvane is ready: ${readBuildSettings().VITE_SITE_URL}`)
