import { toJson } from '../format-error'

/** Thrown to end a fan-out before its last step. Contains the response for its caller. */
export class EarlyAnswer extends Error {
  readonly response: Response

  constructor(response: Response) {
    super('The fan-out has answered')
    this.response = response
  }
}

/**
 * The steps of one fan-out. They are logged and sent in every response, so they must never contain a secret.
 */
export class FanoutTrace {
  /**
   * Log lines held back until the caller has sent the right secret. Otherwise, anybody could fill the disk.
   */
  #unlogged: [string, string][] | undefined = []

  readonly debug = {
    trace: [] as object[],
    checks: {
      hasFanoutSecretEnv: Boolean(process.env.PUSH_FANOUT_SECRET),
      hasFcmServiceAccountJson: Boolean(process.env.FCM_SERVICE_ACCOUNT_JSON),
      hasServiceRoleKey: Boolean(process.env.SUPABASE_SERVICE_ROLE_KEY),
      hasSupabaseUrl: Boolean(process.env.SUPABASE_URL),
    },
    notificationId: null as string | null,
    notificationType: null as string | null,
    webPushSubscriptionCount: 0,
    fcmTokenCount: 0,
  }

  step(step: string, fields: object = {}) {
    this.debug.trace.push({ at: new Date().toISOString(), step, ...fields })
    const line: [string, string] = [`[push-fanout] ${step}`, JSON.stringify(fields)]
    if (this.#unlogged) this.#unlogged.push(line)
    else console.log(...line)
  }

  /** Starts logging, once the caller has sent the right secret. */
  startLog() {
    for (const line of this.#unlogged ?? []) console.log(...line)
    this.#unlogged = undefined
  }

  answer(status: number, body: object): Response {
    return json(status, { ...body, debug: this.debug })
  }

  /** Returns an error that, when thrown, ends the fan-out with this response. */
  stop(status: number, body: object): EarlyAnswer {
    return new EarlyAnswer(this.answer(status, body))
  }

  /** Returns an error to throw when the backend fails a step that the rest depends on. */
  fail(step: string, error: string, cause: unknown, fields: object = {}): EarlyAnswer {
    const exception = serializeError(cause)
    this.step(step, { ...fields, exception })
    return this.stop(500, { ok: false, error, exception })
  }
}

function json(status: number, body: object): Response {
  return new Response(JSON.stringify(body, null, 2), {
    status,
    headers: { 'Content-Type': 'application/json; charset=utf-8', 'Cache-Control': 'no-store' },
  })
}

export function serializeError(error: unknown) {
  if (error instanceof Error) return { name: error.name, message: error.message, stack: error.stack ?? null }
  if (typeof error !== 'object' || error === null)
    return { name: 'Error', message: String(error), stack: null }
  const { name, message, stack, code, details, hint } = error as Record<string, unknown>
  return {
    name: typeof name === 'string' ? name : 'Error',
    message: typeof message === 'string' ? message : toJson(error),
    stack: typeof stack === 'string' ? stack : null,
    code: typeof code === 'string' || typeof code === 'number' ? String(code) : null,
    details: details ?? null,
    hint: hint ?? null,
  }
}
