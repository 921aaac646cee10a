import { readFileSync } from 'node:fs'
import { parseEnv } from 'node:util'
import { controlMock } from '../../local-backend/providers/mock-provider.ts'
import { settings } from './settings'

/** The mock behind a URL setting, such as "SCRYDEX_BASE_URL". All journeys share it: keep faults narrow. */
export function mockAt(setting: string) {
  const addresses = parseEnv(readFileSync(`${settings.DATA_DIR}/providers.env`, 'utf8'))
  return controlMock(addresses[setting]!)
}
