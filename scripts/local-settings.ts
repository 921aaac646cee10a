import { accessSync, constants } from 'node:fs'
import { readSettings, readVapidKeys, type Settings } from '../local-backend/settings.ts'
import { readBuildSettings } from './build-settings.ts'

/**
 * Puts the local backend's URL and keys into the environment, and returns its settings. They are known before
 * the backend runs, so the app can be built while it starts, or in advance.
 */
export function provideLocalSettings(): Settings {
  process.env.APP_URL = findListeningAddress()
  const settings = readUsableSettings()
  process.env.SUPABASE_URL = settings.url
  process.env.SUPABASE_PUBLISHABLE_KEY = settings.publishableKey
  process.env.SUPABASE_SERVICE_ROLE_KEY = settings.serviceRoleKey
  process.env.OAUTH_BROKER_URL = settings.isDemo ? `${settings.url}/platform` : ''
  process.env.SYNC_HOOK_SECRET = settings.hookSecret
  provideDeliverySettings(settings)
  return settings
}

function readUsableSettings(): Settings {
  try {
    const settings = readSettings()
    accessSync(settings.dataDir, constants.R_OK | constants.W_OK)
    return settings
  } catch (error) {
    const { code, message } = error as NodeJS.ErrnoException
    console.error(code ? `DATA_DIR has to be a folder that you can read and write. ${message}` : message)
    process.exit(1)
  }
}

/** Sets what the app needs for push notifications and mails, unless the environment has it already. */
function provideDeliverySettings(settings: Settings) {
  const vapid = readVapidKeys(settings)
  process.env.VAPID_PUBLIC_KEY = vapid.publicKey
  process.env.VAPID_PRIVATE_KEY = vapid.privateKey
  process.env.VAPID_SUBJECT ||= `mailto:${readBuildSettings().VITE_SUPPORT_EMAIL}`
  process.env.PUSH_FANOUT_SECRET = settings.fanoutSecret
  process.env.BRENVIK_API_KEY = settings.platformKey
  process.env.BRENVIK_SEND_URL ||= outboxUrlOf(settings)
}

/** Returns the URL to which the app sends mails while no mail service is connected. */
export const outboxUrlOf = ({ url }: Settings) => `${url}/platform/send`

/** Returns the URL at which the backend, on the same machine, reaches the app. */
export function findListeningAddress(): string {
  return addressOf(process.env.HOST || '127.0.0.1', process.env.PORT || 3000)
}

export function addressOf(host: string, port: number | string): string {
  const own = host === '0.0.0.0' ? '127.0.0.1' : host === '::' ? '::1' : host
  return `http://${own.includes(':') ? `[${own}]` : own}:${port}`
}
