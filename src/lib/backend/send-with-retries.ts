import { memberSignal } from '@/lib/accounts/auth/member-signal'

/**
 * Matches a proxy's error page, sent while the server behind it restarts or is unreachable, or the error of a
 * server function that got no response itself.
 */
const NO_ANSWER = /<!doctype|<html|Bad Gateway|Service Unavailable|Gateway Time-?out|fetch failed/i

/** Pauses between the attempts of a write that gets no response. */
const PAUSES_MS = [250, 500, 1000, 2000, 4000]
/** Time after which a write isn't retried any more, unless it had only one attempt. */
const PERSISTENCE_MS = 8000

/**
 * Timeout of one attempt. A slow connection needs some seconds; without reception, a phone's browser reports
 * nothing for minutes.
 */
const TIMEOUT_MS = 15_000

const SIGNED_OUT = 'You were signed out before Holvane had answered. Sign in to see whether this was saved.'

/** Whether it is unknown if a write was saved: the connection broke, or only a proxy responded. */
export function isOutcomeUnknown(error: unknown): boolean {
  if (!(error instanceof Error) || error instanceof TypeError) return error instanceof TypeError
  // Every error from the database has a code. Server functions pass on only the message.
  return error.name === 'PostgrestError' ? !(error as { code?: string }).code : NO_ANSWER.test(error.message)
}

/** The signal aborts an attempt that has timed out, for requests that must not arrive late. */
type Send<Answer> = (signal: AbortSignal) => PromiseLike<Answer>

/**
 * Sends a write, and retries it a few times while no response arrives and its member stays signed in. The
 * write must be idempotent, and must throw its errors.
 */
export async function sendWithRetries<Answer>(send: Send<Answer>): Promise<Answer> {
  const member = memberSignal()
  const end = Date.now() + PERSISTENCE_MS
  for (const [n, pause] of PAUSES_MS.entries()) {
    try {
      return await tryOnce(send)
    } catch (error) {
      // Makes at least two attempts: the phone may have slept, or had no reception, during the first.
      if (!isOutcomeUnknown(error) || (n > 0 && Date.now() > end)) throw error
    }
    await new Promise((resolve) => setTimeout(resolve, pause))
    // A `TypeError` counts as unanswered, so callers don't check whether the row exists, which a visitor may
    // not read.
    if (member.aborted) throw new TypeError(SIGNED_OUT)
  }
  return tryOnce(send)
}

function tryOnce<Answer>(send: Send<Answer>): Promise<Answer> {
  const given = new AbortController()
  const timeout = new Promise<never>((_resolve, reject) => {
    setTimeout(() => {
      // The same error as the browser's own for a request without a response, so that both are handled alike.
      reject(new TypeError('Failed to fetch'))
      given.abort()
    }, TIMEOUT_MS)
  })
  return Promise.race([send(given.signal), timeout])
}
