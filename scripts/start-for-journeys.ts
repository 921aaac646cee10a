// Starts the system for the journeys: `npm start`, each time with fresh demo data.
import { mkdirSync, rmSync, writeFileSync } from 'node:fs'
import { trustNewCertificate } from '../local-backend/testing/push-service.ts'
import { JOURNEY_CERTIFICATE, JOURNEY_DATA_DIR } from '../tests/journeys/settings.ts'

rmSync(JOURNEY_DATA_DIR, { recursive: true, force: true })
mkdirSync(JOURNEY_DATA_DIR, { recursive: true })
writeFileSync(JOURNEY_CERTIFICATE, JSON.stringify(await trustNewCertificate()))
await import('./start.ts')
