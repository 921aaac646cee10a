import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { messageOf } from '@/lib/base/message-of'
import { type ActionType, EMAIL_SUBJECTS, isActionType, renderMail } from './account-mails.server'
import { FROM_ADDRESS, SENDER_DOMAIN } from './mail-settings.server'
import { verifyWebhook, type WebhookPayload } from './platform-mail.server'
import type { QueuedMail } from './queued-mail'
import { redactEmail } from './redact-email'
import { refuse, refuseUnconfigured } from './refuse'
import { logMailEvent } from './send-log.server'

const INVALID_PAYLOAD = 'Invalid webhook payload'
const NOT_QUEUED = 'Failed to enqueue email'

/** Renders and queues the account mail that the platform requests. The processor sends it. */
export async function handleMailWebhook(request: Request): Promise<Response> {
  const payload = await readPayload(request)
  if (payload instanceof Response) return payload
  const { version, run_id, data } = payload
  if (!run_id) {
    console.error('Webhook payload missing run_id')
    return refuse(400, INVALID_PAYLOAD)
  }
  if (version !== '1') {
    console.error('Unsupported payload version', { version, run_id })
    return refuse(400, `Unsupported payload version: ${version}`)
  }

  const emailType = data.action_type
  const event = { emailType, email_redacted: redactEmail(data.email), run_id }
  console.log('Received auth event', event)
  if (!isActionType(emailType)) {
    console.error('Unknown email type', { emailType, run_id })
    return refuse(400, `Unknown email type: ${emailType}`)
  }
  const mail = await writeMail(emailType, payload)
  if (!process.env.SUPABASE_SERVICE_ROLE_KEY) {
    console.error('Missing Supabase environment variables')
    return refuseUnconfigured()
  }

  const logged = { message_id: mail.message_id, template_name: emailType, recipient_email: mail.to }
  await logMailEvent({ ...logged, status: 'pending' })
  const { error } = await supabaseAdmin.rpc('enqueue_email', {
    queue_name: 'auth_emails',
    payload: { ...mail, queued_at: new Date().toISOString() },
  })
  if (error) {
    // Logs only the message, because the error's details contain the rejected row with its sign-in link.
    console.error('Failed to enqueue auth email', { error: error.message, run_id, emailType })
    await logMailEvent({ ...logged, status: 'failed', error_message: NOT_QUEUED })
    return refuse(500, NOT_QUEUED)
  }
  console.log('Auth email enqueued', event)
  return Response.json({ success: true, queued: true })
}

/** Returns the payload of a correctly signed request, or else the error response. */
async function readPayload(request: Request): Promise<WebhookPayload | Response> {
  const secret = process.env.BRENVIK_API_KEY
  if (!secret) {
    console.error('BRENVIK_API_KEY not configured')
    return refuseUnconfigured()
  }
  try {
    const verified = await verifyWebhook(request, secret)
    if (typeof verified !== 'string') return verified
    if (verified === 'invalid_json' || verified === 'invalid_payload') {
      console.error(INVALID_PAYLOAD, { code: verified })
      return refuse(400, INVALID_PAYLOAD)
    }
    console.error('Invalid webhook signature', { code: verified })
    return refuse(401, 'Invalid signature')
  } catch (error) {
    console.error('Webhook verification failed', { error: messageOf(error) })
    return refuse(400, INVALID_PAYLOAD)
  }
}

async function writeMail(type: ActionType, { run_id, data }: WebhookPayload): Promise<QueuedMail> {
  const content = await renderMail(type, {
    recipient: data.email,
    confirmationUrl: keepOnWeb(data.url),
    token: data.token,
    oldEmail: data.old_email,
    newEmail: data.new_email,
  })
  return {
    run_id,
    message_id: crypto.randomUUID(),
    to: data.email,
    from: FROM_ADDRESS,
    sender_domain: SENDER_DOMAIN,
    subject: EMAIL_SUBJECTS[type],
    ...content,
    purpose: 'transactional',
    label: type,
  }
}

/**
 * Removes a sign-in link's redirect target unless it is a web page. The link grants a session, and anybody
 * can request a mail to any address and choose the target. The sign-in service also allows the phone app's
 * URL scheme, which any other app can register. Without a target, the link opens the site.
 */
function keepOnWeb(link: string | undefined): string | undefined {
  const url = link ? URL.parse(link) : null
  const target = url?.searchParams.get('redirect_to')
  if (!url || !target || /^https?:/i.test(target)) return link
  url.searchParams.delete('redirect_to')
  return url.href
}
