import type { Backend } from '../backend.ts'
import { scheduleMail } from './mail-scheduler.ts'
import { sendStoredCalls } from './stored-calls.ts'

/**
 * Starts the backend's calls to the app, which hosted deployments set up by hand. Returns a function that
 * stops them.
 */
export async function connectApp(backend: Backend, appUrl: string): Promise<() => Promise<void>> {
  await writeFanoutSettings(backend, `${appUrl}/api/public/push-fanout`)
  const stopCalls = await sendStoredCalls(backend.database)
  const stopMail = await scheduleMail(backend, `${appUrl}/brenvik/email/queue/process`)
  return async () => {
    await stopCalls()
    await stopMail()
  }
}

function writeFanoutSettings({ database, settings }: Backend, url: string) {
  return database.asOwner(async (query) => {
    // Updates the calls that are left over from the last run, since the app may have a new port.
    await query(
      `update net.http_request_queue
       set url = $1, headers = headers || jsonb_build_object('x-fanout-secret', $2::text)
       where url = (select value from public.app_settings where key = 'push_fanout_url')`,
      [url, settings.fanoutSecret],
    )
    await query(
      `insert into public.app_settings (key, value) values ('push_fanout_url', $1), ('push_fanout_secret', $2)
       on conflict (key) do update set value = excluded.value`,
      [url, settings.fanoutSecret],
    )
  })
}
