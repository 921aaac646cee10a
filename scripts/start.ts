// `npm start`: the whole system on this machine.
import { outliveErrors } from '../local-backend/http/outlive-errors.ts'
import { buildApp } from './build.ts'
import { readBuildSettings } from './build-settings.ts'
import { requireFreePort } from './ports.ts'
import { serveApp } from './serve.ts'
import { provideBackend } from './with-backend.ts'

const { BUILD_DIR = 'dist', HOST = '127.0.0.1', PORT = '3000' } = process.env

await requireFreePort('PORT', Number(PORT))
const backend = provideBackend()
await Promise.all([backend.ready, buildApp(BUILD_DIR)])
await serveApp(BUILD_DIR, HOST, Number(PORT))
outliveErrors('app')
backend.onAppListening?.()
console.log(`Holvane is ready: ${readBuildSettings().VITE_SITE_URL}`)
