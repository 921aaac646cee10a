// `npm start`: the whole system on this machine.
import { explainFetchErrors } from '../local-backend/http/explain-fetch-errors.ts'
import { surviveUncaughtErrors } from '../local-backend/http/survive-uncaught-errors.ts'
import { buildApp } from './build.ts'
import { readBuildSettings } from './build-settings.ts'
import { keepBuild } from './builds.ts'
import { requireFreePort } from './ports.ts'
import { serveApp } from './serve.ts'
import { provideBackend } from './with-backend.ts'

const HOST = process.env.HOST || '127.0.0.1'
const PORT = process.env.PORT || '3000'

explainFetchErrors()
await requireFreePort('PORT', Number(PORT))
/**
 * Called before `buildApp`, because it puts the backend's URL and keys into the environment. The
 * build and the backend's start then run side by side, and serving waits for both.
 */
const backend = provideBackend()
const [build] = await Promise.all([buildApp(), backend.ready])
keepBuild(build)
await serveApp(build, HOST, Number(PORT))
surviveUncaughtErrors('app')
// Absent with a hosted backend or with SCHEDULER=off, hence the optional call.
backend.onAppListening?.()
console.log(`Holvane is ready: ${readBuildSettings().VITE_SITE_URL}`)
