import { failureMessage } from '@/lib/base/message-of'
import { isSchedulerCall } from './scheduler-secret.server'

/** How to respond for each kind of job. A skipped tick doesn't count as failed. */
const KINDS = {
  tick: {
    answer: (result: object) => Response.json(result),
    failure: { body: { ran: false }, logged: 'tick failed', unnamed: 'unknown error' },
  },
  rate: {
    answer: (result: object) => Response.json(result, { status: 'ok' in result && result.ok ? 200 : 500 }),
    failure: { body: { ok: false }, logged: 'failed', unnamed: 'unknown error' },
  },
  repricing: {
    answer: (counts: object) => Response.json({ ok: true, ...counts }),
    failure: { body: { ok: false }, logged: 'failed', unnamed: 'failed' },
  },
}

export const methodNotAllowedResponse = () => new Response(null, { status: 405, headers: { allow: 'POST' } })

/** Returns a hook's handlers. The job doesn't get the request, so it continues if the client disconnects. */
export function schedulerHook(name: string, kind: keyof typeof KINDS, job: () => Promise<object>) {
  const { answer, failure } = KINDS[kind]
  return {
    ANY: methodNotAllowedResponse,
    async POST({ request }: { request: Request }) {
      if (!isSchedulerCall(request)) return Response.json({ error: 'Unauthorized' }, { status: 401 })
      try {
        return answer(await job())
      } catch (thrown) {
        const error = failureMessage(thrown, failure.unnamed)
        console.error(`[${name}] ${failure.logged}`, kind === 'repricing' ? thrown : error)
        return Response.json({ ...failure.body, error }, { status: 500 })
      }
    },
  }
}
