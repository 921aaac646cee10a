import { sign } from 'node:crypto'
import { messageOf } from '@/lib/base/message-of'
import { MINUTE } from '@/lib/base/time-units'
import { type PushPayload, shortenToFit } from './push-payload'

export type FcmResult = { ok: boolean; status?: number; gone?: boolean; error?: string }

type ServiceAccount = { email: string; privateKey: string; projectId: string; tokenUrl: string }

const TOKEN_URL = 'https://oauth2.googleapis.com/token'
const API_URL = 'https://fcm.googleapis.com'
const SCOPE = 'https://www.googleapis.com/auth/firebase.messaging'
/**
 * Timeout of a request (ms). It is short because the hosted database sends its next batch of notifications
 * only when all pushes of the previous batch have ended.
 */
const TIME_LIMIT = 3000
/**
 * Maximum size of a payload. The service accepts messages of 4096 bytes, which also contain other fields and
 * repeat the payload's tag.
 */
const MAX_PAYLOAD_BYTES = 3800
const GONE = /UNREGISTERED|registration-token-not-registered|invalid-registration-token/i

let account: ServiceAccount | undefined
let accessToken: { value: string; expiresAt: number } | undefined

/** Sends one message to one phone. Never throws; `gone` means that the token will never work again. */
export async function sendFcmTo(token: string, payload: PushPayload): Promise<FcmResult> {
  try {
    account ??= readServiceAccount()
    const address = `${process.env.FCM_API_URL || API_URL}/v1/projects/${account.projectId}/messages:send`
    const answer = await fetch(address, {
      method: 'POST',
      headers: {
        authorization: `Bearer ${await getAccessToken(account)}`,
        'content-type': 'application/json',
      },
      body: JSON.stringify({ message: buildMessage(token, shortenToFit(payload, MAX_PAYLOAD_BYTES)) }),
      signal: AbortSignal.timeout(TIME_LIMIT),
    })
    const { ok, status } = answer
    const text = await answer.text()
    if (ok) return { ok, status }
    return { ok, status, gone: status === 404 || GONE.test(text), error: text.slice(0, 500) }
  } catch (error) {
    return { ok: false, error: messageOf(error) }
  }
}

function buildMessage(token: string, { title, body, image, url, tag, data }: PushPayload) {
  return {
    token,
    notification: { title, ...(body && { body }), ...(image && { image }) },
    data: { ...data, ...(url && { url }), ...(tag && { tag }) },
    android: {
      priority: 'HIGH',
      notification: { ...(tag && { tag }), click_action: 'FLUTTER_NOTIFICATION_CLICK' },
    },
  }
}

function readServiceAccount(): ServiceAccount {
  const text = process.env.FCM_SERVICE_ACCOUNT_JSON
  if (!text) throw new Error('[fcm] FCM_SERVICE_ACCOUNT_JSON is not set')
  let fields: Record<string, string | undefined> | null
  try {
    fields = JSON.parse(text)
  } catch {
    // Hides the parser's own error, because it may quote the private key.
    throw new Error('[fcm] FCM_SERVICE_ACCOUNT_JSON is not valid JSON')
  }
  if (!fields?.client_email || !fields.private_key || !fields.project_id) {
    throw new Error('[fcm] Service account JSON missing required fields')
  }
  return {
    email: fields.client_email,
    privateKey: fields.private_key.replaceAll('\\n', '\n'),
    projectId: fields.project_id,
    tokenUrl: fields.token_uri || TOKEN_URL,
  }
}

async function getAccessToken(account: ServiceAccount): Promise<string> {
  if (accessToken && accessToken.expiresAt - Date.now() > MINUTE) return accessToken.value
  const answer = await fetch(account.tokenUrl, {
    method: 'POST',
    headers: { 'content-type': 'application/x-www-form-urlencoded' },
    body: new URLSearchParams({
      grant_type: 'urn:ietf:params:oauth:grant-type:jwt-bearer',
      assertion: signGrant(account),
    }),
    signal: AbortSignal.timeout(TIME_LIMIT),
  })
  if (!answer.ok) throw new Error(`[fcm] token exchange failed: ${answer.status} ${await answer.text()}`)
  const granted: { access_token: string; expires_in: number } = await answer.json()
  accessToken = { value: granted.access_token, expiresAt: Date.now() + granted.expires_in * 1000 }
  return granted.access_token
}

function signGrant({ email, privateKey, tokenUrl }: ServiceAccount): string {
  const now = Math.floor(Date.now() / 1000)
  const signed = [
    { alg: 'RS256', typ: 'JWT' },
    { iss: email, scope: SCOPE, aud: tokenUrl, iat: now, exp: now + 3600 },
  ]
    .map((part) => Buffer.from(JSON.stringify(part)).toString('base64url'))
    .join('.')
  return `${signed}.${sign('sha256', Buffer.from(signed), privateKey).toString('base64url')}`
}
