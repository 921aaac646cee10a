// What the journeys run on: `npm start`, each time with fresh demo data.
import { rmSync } from 'node:fs'
import { JOURNEY_DATA_DIR } from '../tests/journeys/settings.ts'

rmSync(JOURNEY_DATA_DIR, { recursive: true, force: true })
await import('./start.ts')
