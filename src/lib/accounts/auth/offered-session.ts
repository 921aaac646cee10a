import { browserStore } from '@/lib/base/browser-store'
import { isRecord } from '@/lib/base/own-keys'

export type OfferedSession = { access_token: string; refresh_token: string }

let offered: OfferedSession | null = null
let isForVisitor = false

/** Whether the link that opened this page contained a session, and nobody was signed in here. */
export const isSessionForVisitor = () => isForVisitor

export const hasOfferedSession = () => offered !== null

/**
 * Returns the session in the link that opened this page, if another account is signed in here. Further calls
 * return `null`.
 */
export function takeOfferedSession(): OfferedSession | null {
  const taken = offered
  offered = null
  return taken
}

/**
 * Whether the auth client may use the session in the page's URL. Anybody can send a link with a session of
 * their own, so if another account is signed in here, the member is asked first.
 */
export function canUseLinkSession(link: Record<string, string>, storageKey: string): boolean {
  const { access_token, refresh_token } = link
  if (!access_token || !refresh_token) return Boolean(access_token || link.error || link.error_description)
  const { user } = browserStore<{ user?: { id?: unknown } }>(storageKey, () => ({}), isRecord).read()
  // The ids are only compared, not verified: the backend checks every token that is used.
  isForVisitor = !user?.id
  if (isForVisitor || user?.id === readSubject(access_token)) return true
  offered = { access_token, refresh_token }
  return false
}

function readSubject(token: string): unknown {
  try {
    return JSON.parse(atob(token.split('.')[1]!.replaceAll('-', '+').replaceAll('_', '/'))).sub
  } catch {
    return undefined
  }
}
