/*
 * Answers a console request with the HTML of one mail: checks the bearer key, then the requested
 * type, and only then renders.
 */
import { isSameSecret } from '@/lib/base/same-secret.server'
import { isActionType, renderMail, SAMPLE_DATA } from './account-mails.server'
import { refuse, refuseUnconfigured } from './refuse'

/** Renders a template with its sample data, for the platform's console. */
export async function handleMailPreview(request: Request): Promise<Response> {
  const key = process.env.BRENVIK_API_KEY
  if (!key) return refuseUnconfigured()
  if (!isSameSecret(request.headers.get('authorization'), `Bearer ${key}`)) return refuse(401, 'Unauthorized')
  // A body that can't be parsed becomes null, just like the valid JSON `null`, so both get a 400
  // instead of failing at `body.type`.
  const body: { type?: unknown } | null = await request.json().catch(() => null)
  if (body === null) return refuse(400, 'Invalid JSON in request body')
  if (!isActionType(body.type)) return refuse(400, `Unknown email type: ${body.type}`)
  const { html } = await renderMail(body.type, SAMPLE_DATA[body.type])
  return new Response(html, { headers: { 'content-type': 'text/html; charset=utf-8' } })
}
