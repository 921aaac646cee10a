import { readFileSync } from 'node:fs'
import { parseEnv } from 'node:util'
import { controlStandIn } from '../../local-backend/providers/stand-in.ts'
import { settings } from './settings'

/** The stand-in behind an address setting, such as "SCRYDEX_BASE_URL". All journeys share it: keep a fault narrow. */
export function standInAt(setting: string) {
  const addresses = parseEnv(readFileSync(`${settings.DATA_DIR}/providers.env`, 'utf8'))
  return controlStandIn(addresses[setting]!)
}
