import { isRedirect } from '@tanstack/react-router'
import { createCsrfMiddleware, createMiddleware, createStart } from '@tanstack/react-start'
import { authenticate } from '@/lib/accounts/auth/require-supabase-auth'
import {
  MEMBERS_LIMIT,
  possibleSize,
  sizeWithoutPictures,
  TOO_MUCH,
  VISITORS_LIMIT,
} from '@/lib/backend/body-size'
import { isBounded } from '@/lib/backend/input-size'
import { supabase } from '@/lib/backend/supabase'

/** Sends the session's current token with every server-function call; the client renews it when it is due. */
const sendAccessToken = createMiddleware({ type: 'function' }).client(async ({ next }) => {
  if (typeof window === 'undefined') return next()
  const token = await supabase.readMemberToken()
  return next({ headers: token ? { authorization: `Bearer ${token}` } : {} })
})

/** Turns the response that a rejected call throws into an error, since pages show an error's message. */
const readRefusal = createMiddleware({ type: 'function' }).client(async ({ next }) => {
  try {
    return await next()
  } catch (error) {
    if (!(error instanceof Response) || isRedirect(error)) throw error
    // The session may have been ended on another device. If so, `getUser` finds out and signs out here.
    if (error.status === 401) await supabase.auth.getUser()
    throw new Error(await error.text(), { cause: error })
  }
})

/**
 * Throws an error for the statuses that a proxy sends when it can't reach the app. Without this, the error
 * would have no message if the proxy sends no error page.
 */
const fetchFromApp: typeof fetch = async (input, init) => {
  const response = await fetch(input, init)
  if ([502, 503, 504].includes(response.status)) throw new TypeError('Bad Gateway')
  return response
}

/**
 * Server functions that save the results of whole runs. They reject everybody but admins before validation.
 */
const WITHOUT_LIMIT = ['saveCoverageScan', 'persistAiGameTraces']

/** Runs before every schema, and rejects inputs that would take too long to validate. */
const refuseEndlessInput = createMiddleware({ type: 'function' }).server(({ next, data, serverFnMeta }) => {
  if (!WITHOUT_LIMIT.includes(serverFnMeta.name) && !isBounded(data))
    throw new Response(TOO_MUCH, { status: 413 })
  return next()
})

/**
 * Only members may send large inputs, and only photos may make them large. Admins also save the results of
 * whole runs. This can't wait for the functions' own checks: the framework parses an input first, and a
 * hundred megabytes of "[]," would block the server for everybody for a minute.
 */
const limitInput = createMiddleware().server(async ({ next, request, handlerType }) => {
  if (handlerType !== 'serverFn' || possibleSize(request) <= VISITORS_LIMIT) return next()
  const { supabase } = await authenticate(request)
  // Pages send large inputs only as JSON.
  if (request.headers.get('content-type') !== 'application/json')
    throw new Response(TOO_MUCH, { status: 413 })
  const input = await request.text()
  if (sizeWithoutPictures(input) > MEMBERS_LIMIT) {
    const { data: isAdmin } = await supabase.rpc('is_admin').throwOnError()
    const isForAdmins = WITHOUT_LIMIT.some((name) => new URL(request.url).pathname.endsWith(`/${name}`))
    if (!isAdmin && isForAdmins) throw new Response('Admin role required', { status: 403 })
    if (!isAdmin) throw new Response(TOO_MUCH, { status: 413 })
  }
  // A body can be read only once, and the framework does so next.
  Object.assign(request, { json: async () => JSON.parse(input) })
  return next()
})

export const startInstance = createStart(() => ({
  // Any middleware here replaces the framework's own list, so its CSRF check has to be listed, too.
  requestMiddleware: [
    createCsrfMiddleware({ filter: ({ handlerType }) => handlerType === 'serverFn' }),
    limitInput,
  ],
  functionMiddleware: [readRefusal, sendAccessToken, refuseEndlessInput],
  serverFns: { fetch: fetchFromApp },
}))
