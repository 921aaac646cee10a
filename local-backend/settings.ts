import { createECDH, createHmac, randomBytes } from 'node:crypto'
import { chmodSync, existsSync, mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs'
import { join, resolve } from 'node:path'
import { signToken } from './auth/jwt.ts'

export interface Settings {
  /** Folder of the database, the stored files and the secrets. */
  dataDir: string
  /**
   * URL of the Postgres server with the data. Without it, an embedded Postgres saves the data in `dataDir`.
   */
  databaseUrl?: string
  /** Whether the data is made up: demo accounts and rows, and a page that signs anybody in as if by Google. */
  isDemo: boolean
  /** URL under which browsers reach this backend. */
  url: string
  host: string
  port: number
  /** URL of the site. Mail links redirect only there, and sign-in only there or to the phone app. */
  siteUrl: string
  jwtSecret: string
  publishableKey: string
  serviceRoleKey: string
  /** The secret that the hosting platform shares with the app: it signs webhooks and allows sending mails. */
  platformKey: string
  /** The secret that the database sends when it asks the app for a push notification. */
  fanoutSecret: string
  /** The secret that the scheduler sends to the app's hooks. */
  hookSecret: string
  /** URL of the app, if one runs beside this backend. Not `siteUrl`, which may lead through a proxy. */
  appUrl?: string
  /** The app's webhook for account mails. Without it, they go to the outbox as plain text. */
  authMailWebhook?: string
}

const TEN_YEARS = 315_360_000

/** Reads the settings; secrets are generated once and saved in the data folder. */
export function readSettings(env: NodeJS.ProcessEnv = process.env): Settings {
  const dataDir = resolve(env.DATA_DIR || '.data')
  const host = env.HOST || '127.0.0.1'
  const port = Number(env.BACKEND_PORT || 54321)
  const jwtSecret = readSecret(dataDir, 'jwt-secret')
  const appUrl = env.APP_URL || undefined
  return {
    dataDir,
    databaseUrl: readDatabaseUrl(env),
    isDemo: readIsDemo(dataDir, env),
    host,
    port,
    url: readBaseUrl('BACKEND_URL', env) || `http://localhost:${port}`,
    siteUrl: readBaseUrl('SITE_URL', env) || `http://localhost:${env.PORT || 3000}`,
    jwtSecret,
    publishableKey: makeKey('anon', jwtSecret),
    serviceRoleKey: makeKey('service_role', jwtSecret),
    platformKey: env.BRENVIK_API_KEY || createHmac('sha256', jwtSecret).update('platform').digest('hex'),
    fanoutSecret: env.PUSH_FANOUT_SECRET || readSecret(dataDir, 'fanout-secret'),
    hookSecret: env.SYNC_HOOK_SECRET || readSecret(dataDir, 'hook-secret'),
    appUrl,
    authMailWebhook: env.AUTH_MAIL_WEBHOOK || (appUrl && `${appUrl}/brenvik/email/auth/webhook`),
  }
}

/**
 * Returns `DATABASE_URL`. Throws if it isn't a URL, because the `pg` package would take it for the name of a
 * database on a server called "base".
 */
function readDatabaseUrl({ DATABASE_URL }: NodeJS.ProcessEnv): string | undefined {
  if (DATABASE_URL && !/^postgres(ql)?:\/\//.test(DATABASE_URL))
    throw new Error('DATABASE_URL has to start with postgres://')
  return DATABASE_URL || undefined
}

/** Returns the URL without a final slash, since paths are appended to it. */
export function readBaseUrl(name: 'BACKEND_URL' | 'SITE_URL', env: NodeJS.ProcessEnv): string | undefined {
  const url = env[name]
  if (url && !/^https?:\/\//.test(url)) throw new Error(`${name} has to start with https:// or http://`)
  return url?.replace(/\/+$/, '')
}

/**
 * Returns the keys with which the app signs push notifications. Browsers subscribe to the public key, so it
 * has to outlive restarts.
 */
export function readVapidKeys({ dataDir }: Settings, env: NodeJS.ProcessEnv = process.env) {
  const privateKey = env.VAPID_PRIVATE_KEY || readSecret(dataDir, 'vapid-key')
  const pair = createECDH('prime256v1')
  pair.setPrivateKey(privateKey, 'base64url')
  return { privateKey, publicKey: env.VAPID_PUBLIC_KEY || pair.getPublicKey('base64url') }
}

/** Writes the file through which tests and tools find the running backend. Only its owner may read it. */
export function writeBackendEnv(settings: Settings) {
  writePrivately(
    join(settings.dataDir, 'backend.env'),
    [
      `SUPABASE_URL=${settings.url}`,
      `SUPABASE_PUBLISHABLE_KEY=${settings.publishableKey}`,
      `SUPABASE_SERVICE_ROLE_KEY=${settings.serviceRoleKey}`,
      `BRENVIK_API_KEY=${settings.platformKey}`,
      `BRENVIK_SEND_URL=${settings.url}/platform/send`,
      `SYNC_HOOK_SECRET=${settings.hookSecret}`,
      '',
    ].join('\n'),
  )
}

/** Saves whether this is demo data, so that a forgotten setting can't expose real data to the mocks later. */
export function writeKind({ dataDir, isDemo }: Settings) {
  writePrivately(join(dataDir, 'kind'), isDemo ? 'demo' : 'real')
}

function readIsDemo(dataDir: string, env: NodeJS.ProcessEnv): boolean {
  const file = join(dataDir, 'kind')
  if (env.DEMO_DATA && env.DEMO_DATA !== 'off') throw new Error('DEMO_DATA can only be "off".')
  const isDemoRefused = env.DEMO_DATA === 'off'
  const isDemo = existsSync(file) ? readFileSync(file, 'utf8').trim() === 'demo' : !isDemoRefused
  if (isDemo && isDemoRefused) {
    throw new Error(`${dataDir} holds demo data. For DEMO_DATA=off, choose another DATA_DIR.`)
  }
  return isDemo
}

function readSecret(dataDir: string, name: string): string {
  const file = join(dataDir, name)
  if (!existsSync(file)) writePrivately(file, randomBytes(32).toString('base64url'))
  return readFileSync(file, 'utf8').trim()
}

export function writePrivately(file: string, text: string) {
  mkdirSync(resolve(file, '..'), { recursive: true, mode: 0o700 })
  // A rename is atomic, so a process that is killed never leaves half a secret behind.
  writeFileSync(`${file}.new`, text, { mode: 0o600 })
  chmodSync(`${file}.new`, 0o600)
  renameSync(`${file}.new`, file)
}

/** Returns a role's API key. It never changes, so that open pages keep working after a restart. */
function makeKey(role: 'anon' | 'service_role', secret: string): string {
  const issuedAt = 1_767_225_600
  return signToken(
    { iss: 'supabase', ref: 'holvane-localbackend', role, iat: issuedAt, exp: issuedAt + TEN_YEARS },
    secret,
  )
}
