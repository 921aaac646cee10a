export type ProviderRequest = {
  method?: 'GET' | 'POST'
  headers?: Record<string, string>
  /**
   * Headers that contain a key. With these, redirects are returned instead of followed, so that no other host
   * gets the key.
   */
  secretHeaders?: Record<string, string>
  body?: string
  /** Turn this off to check where a redirect leads. */
  followsRedirects?: boolean
  /** Limits the whole exchange, including the body. */
  timeoutMs?: number
}

export type ProviderResponse = {
  url: string
  status: number
  ok: boolean
  headers: Headers
  bytes: Uint8Array<ArrayBuffer>
  /** The body, decoded as UTF-8. */
  text: string
  /** Whether the connection ended before the body did. `bytes` and `text` are then empty. */
  isCut: boolean
  latencyMs: number
}

/**
 * Sends a request to a provider. Never retries, since requests cost credits. Returns the response whatever
 * its status, and throws if the provider can't be reached or takes too long.
 */
export async function requestProvider(url: string, request: ProviderRequest = {}): Promise<ProviderResponse> {
  const {
    method = 'GET',
    headers,
    secretHeaders,
    body,
    followsRedirects = true,
    timeoutMs = 30_000,
  } = request
  const signal = AbortSignal.timeout(timeoutMs)
  const start = performance.now()
  try {
    const response = await fetch(url, {
      method,
      headers: { ...headers, ...secretHeaders },
      body,
      redirect: followsRedirects && !secretHeaders ? 'follow' : 'manual',
      signal,
    })
    const content = await response.arrayBuffer().catch((error) => {
      if (signal.aborted) throw error
      return null
    })
    const bytes = new Uint8Array(content ?? new ArrayBuffer(0))
    return {
      url,
      status: response.status,
      ok: response.ok,
      headers: response.headers,
      bytes,
      get text() {
        const text = new TextDecoder().decode(bytes)
        // An error response may quote the key, and its text ends up in job rows and toasts.
        return response.ok ? text : hideSecrets(text, secretHeaders)
      },
      isCut: content === null,
      latencyMs: Math.round(performance.now() - start),
    }
  } catch (error) {
    if (signal.aborted) throw new Error(`No answer from ${new URL(url).host} within ${timeoutMs / 1000} s`)
    // The new error leaves out the cause, which would quote a malformed header.
    throw new Error(hideSecrets(describeFailure(error), secretHeaders))
  }
}

/** Parses a response's body. Returns null if it is empty, cut off or not JSON. */
export function readJson({ text }: Pick<ProviderResponse, 'text'>): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return null
  }
}

/** Adds the message of the error's cause, since "fetch failed" alone says nothing. */
function describeFailure(error: unknown) {
  if (!(error instanceof Error)) return String(error)
  const reason = error.cause instanceof Error && error.cause.message
  return reason ? `${error.message}: ${reason}` : error.message
}

function hideSecrets(text: string, secretHeaders: Record<string, string> = {}) {
  return Object.values(secretHeaders)
    .map((value) => value.replace(/^Bearer /, '').trim())
    .filter(Boolean)
    .reduce((hidden, secret) => hidden.replaceAll(secret, '[hidden]'), text)
}
