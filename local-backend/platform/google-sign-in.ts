import { issueSignInCode } from '../auth/one-time-tokens.ts'
import { redirect, safeCodeRedirect, safeRedirect, withFragment } from '../auth/redirects.ts'
import { openSession, sessionInFragment } from '../auth/sessions.ts'
import { createUser, findUserByEmail } from '../auth/users.ts'
import type { Backend, Service } from '../backend.ts'
import type { Query } from '../database/database.ts'
import { requireOwnMachine } from '../http/loopback.ts'
import { HttpError } from '../http/responses.ts'
import { html, htmlPage } from './html.ts'

/**
 * The platform's sign-in broker. Instead of Google's page, it shows one on which you pick an account.
 *
 * A browser opens `/platform/google` with `redirect_uri`, the URL to return to, and gets the result in one of
 * three ways:
 * - By default, it is redirected to `redirect_uri` with the session, or an error, in the fragment, where the
 *   Supabase client reads it.
 * - With `response_mode=web_message`, the page is a popup. It sends its opener one message, of the type
 *   "brenvik:oauth" and with `tokens` {access_token, refresh_token} or `error` (a string), and closes.
 * - With `code_challenge` (S256), it is redirected with a `code`, or an error, in the query. The phone app
 *   uses this.
 */
export const googleService: Service = async (request, _path, backend) => {
  if (!backend.settings.isDemo) throw new HttpError(404, { message: 'Google sign-in is not set up here.' })
  // The page asks for no password, so only this machine may open it.
  requireOwnMachine(request)
  const search = new URL(request.url).searchParams
  if (request.method === 'GET') return showPicker()
  if (request.method !== 'POST') throw new HttpError(405, { message: 'Method not allowed' })

  const challenge = search.get('code_challenge')
  const limit = challenge ? safeCodeRedirect : safeRedirect
  const target = limit(search.get('redirect_uri'), backend.settings.siteUrl)
  const answer = await signIn(await request.formData(), challenge, backend)
  if (search.get('response_mode') === 'web_message') return answerOpener(answer, target)
  if (challenge) return redirect(withQuery(target, answer))
  return redirect(withFragment(target, answer))
}

const PEOPLE = [
  { name: 'Ana Reyes', email: 'ana.reyes@gmail.test' },
  { name: 'Marco Villanueva', email: 'marco.villanueva@gmail.test' },
  { name: 'Jia Santos', email: 'jia.santos@gmail.test' },
]

function showPicker(): Response {
  const identity = (name: string, email: string) => html`<form method="post">
<input type="hidden" name="name" value="${name}"><input type="hidden" name="email" value="${email}">
<button>${name}<br><small>${email}</small></button></form>`
  return htmlPage(
    'Sign in · Mock of Google',
    html`<h1>Choose an account</h1>
<p>This page replaces Google on your own machine. Nothing leaves it.</p>
${PEOPLE.map(({ name, email }) => identity(name, email))}
<article><form method="post">
<h2>Somebody else</h2>
<label>Name <input name="name" required maxlength="50" autocomplete="off"></label>
<label>Email <input name="email" type="email" required autocomplete="off"></label>
<button class="main">Continue</button>
</form></article>
<form method="post"><button class="quiet" name="cancel" value="1">Cancel</button></form>`,
  )
}

type Answer = Record<string, string | number>

const refuse = (reason: string): Answer => ({ error: 'access_denied', error_description: reason })

async function signIn(form: FormData, challenge: string | null, backend: Backend): Promise<Answer> {
  const [name, email] = [String(form.get('name') ?? ''), String(form.get('email') ?? '').trim()]
  if (form.has('cancel') || !email) return refuse('Google sign-in was cancelled.')
  return backend.database.asOwner(async (query) => {
    const userId = await findOrCreateUser(query, name, email)
    if (!userId) return refuse('This email belongs to an account with a password. Sign in with that.')
    if (challenge) return { code: await issueSignInCode(query, userId, challenge) }
    return sessionInFragment(await openSession(query, userId, backend.settings))
  })
}

/**
 * Returns the user's id, or null for an account that this page didn't create: unlike Google, it has no proof
 * that the email belongs to the visitor.
 */
async function findOrCreateUser(query: Query, name: string, email: string): Promise<string | null> {
  const known = await findUserByEmail(query, email)
  if (known?.email_confirmed_at) return known.raw_app_meta_data.provider === 'google' ? known.id : null
  const metadata = { full_name: name, name, email, email_verified: true }
  return (await createUser(query, { email, isConfirmed: true, provider: 'google', metadata })).id
}

function withQuery(url: URL, answer: Answer): URL {
  const target = new URL(url)
  for (const [key, value] of Object.entries(answer)) target.searchParams.set(key, String(value))
  return target
}

/** Returns a page that sends the result to the window that opened it, if that shows a page of the site. */
function answerOpener(answer: Answer, { origin }: URL): Response {
  const { access_token, refresh_token, error_description: error } = answer
  const message = {
    type: 'brenvik:oauth',
    ...(error ? { error } : { tokens: { access_token, refresh_token } }),
  }
  const [data, target] = [message, origin].map((value) => JSON.stringify(value).replaceAll('<', '\\u003c'))
  return htmlPage(
    'Signed in',
    html`<h1>Done</h1><p>You can close this window.</p>`,
    `window.opener?.postMessage(${data}, ${target}); window.close()`,
  )
}
