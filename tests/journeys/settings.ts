import { crc32 } from 'node:zlib'
import { findFreePortFrom } from '../../scripts/ports.ts'

export const JOURNEY_DATA_DIR = 'node_modules/.cache/journeys/data'
/** The certificate that the app trusts, for a journey's push service. */
export const JOURNEY_CERTIFICATE = `${JOURNEY_DATA_DIR}/certificate.json`

// Each working copy has ports of its own, and the same ones in every run: they are part of the build, which
// is cached. The runner chooses them once, and its workers inherit the choice.
const firstPort = 10_000 + (crc32(process.cwd()) % 1000) * 20
process.env.JOURNEY_PORT ||= String(await findFreePortFrom(firstPort))
process.env.JOURNEY_BACKEND_PORT ||= String(await findFreePortFrom(firstPort + 10))

/** The environment of the journeys' app. */
export const settings = {
  PORT: process.env.JOURNEY_PORT,
  BACKEND_PORT: process.env.JOURNEY_BACKEND_PORT,
  DATA_DIR: JOURNEY_DATA_DIR,
  BUILD_DIR: 'node_modules/.cache/journeys/dist',
  DEMO_PROVIDERS: '1',
  SCHEDULER: 'off',
  // The journeys' push service listens on this machine.
  PUSH_ALLOWED_ADDRESSES: '127.0.0.1',
  DEMO_PASSWORD: 'journey-Pass-1',
}
