// Runs in a separate process, since an app reads its settings from the environment. Exits with its parent
// process.
import { findBuilds } from '../../scripts/builds.ts'
import { serveApp } from '../../scripts/serve.ts'

const server = await serveApp(findBuilds(process.env.BUILD_DIR!)[0]!, '127.0.0.1', Number(process.env.PORT))
process.once('disconnect', () => process.exit())
process.send?.(new URL(server.url!).port)
