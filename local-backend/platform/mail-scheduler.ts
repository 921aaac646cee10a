import type { Backend } from '../backend.ts'
import { oneAtATime } from './one-at-a-time.ts'

const INTERVAL = 30_000
const RUN_LIMIT = 5 * 60_000

/**
 * Calls the app's mail processor as soon as a mail is queued, and repeatedly while mails are due. Returns a
 * function that stops this.
 */
export async function scheduleMail({ database, settings }: Backend, processorUrl: string) {
  async function isMailDue(): Promise<boolean> {
    const { rows } = await database.asOwner((query) =>
      query(`select from public.email_queue
        where queue in ('auth_emails', 'transactional_emails') and visible_at <= now() limit 1`),
    )
    return rows.length > 0
  }

  const wake = oneAtATime('Calling the mail processor', async () => {
    if (!(await isMailDue())) return
    const answer = await fetch(processorUrl, {
      method: 'POST',
      headers: { authorization: `Bearer ${settings.serviceRoleKey}` },
      signal: AbortSignal.timeout(RUN_LIMIT),
    })
    if (!answer.ok) throw new Error(`status ${answer.status}`)
    const { processed } = (await answer.json()) as { processed?: number }
    // One run processes one batch, and more mails may be due.
    if (processed) wake()
  })

  await database.exec(`create or replace trigger announce_queued_mail after insert on public.email_queue
    for each statement execute function platform.announce_queued_mail()`)
  const stopListening = await database.listen('queued_mail', wake, wake)
  const timer = setInterval(wake, INTERVAL).unref()
  return async () => {
    clearInterval(timer)
    await stopListening()
  }
}
