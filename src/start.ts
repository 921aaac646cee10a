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

/** A refused call throws the bare answer. Pages show the message of an error. */
const readRefusal = createMiddleware({ type: 'function' }).client(async ({ next }) => {
  try {
    return await next()
  } catch (error) {
    if (!(error instanceof Response) || isRedirect(error)) throw error
    // The session may have been ended from another device: asking for the user tells, and signs out here.
    if (error.status === 401) await supabase.auth.getUser()
    throw new Error(await error.text(), { cause: error })
  }
})

/** Only a proxy answers so, when it can't reach the app. Without a page of its own, the framework's error says nothing. */
const fetchFromApp: typeof fetch = async (input, init) => {
  const response = await fetch(input, init)
  if ([502, 503, 504].includes(response.status)) throw new TypeError('Bad Gateway')
  return response
}

/** Here admins store the results of whole runs. Nobody else's input gets as far as their schemas. */
const WITHOUT_LIMIT = ['saveCoverageScan', 'persistAiGameTraces']

/** Stands before every schema. */
const refuseEndlessInput = createMiddleware({ type: 'function' }).server(({ next, data, serverFnMeta }) => {
  if (!WITHOUT_LIMIT.includes(serverFnMeta.name) && !isBounded(data))
    throw new Response(TOO_MUCH, { status: 413 })
  return next()
})

/**
 * Only members send more than a little, and only their photos may be large. Admins also store the results of whole
 * runs. The framework parses an input before any function asks who sends it, and the values of a hundred megabytes of
 * "[]," would keep it from everybody for a minute.
 */
const limitInput = createMiddleware().server(async ({ next, request, handlerType }) => {
  if (handlerType !== 'serverFn' || possibleSize(request) <= VISITORS_LIMIT) return next()
  const { supabase } = await authenticate(request)
  // No page sends a large form.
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
  // Naming any middleware here replaces the framework's own list, so its check against forged calls is listed too.
  requestMiddleware: [
    createCsrfMiddleware({ filter: ({ handlerType }) => handlerType === 'serverFn' }),
    limitInput,
  ],
  functionMiddleware: [readRefusal, sendAccessToken, refuseEndlessInput],
  serverFns: { fetch: fetchFromApp },
}))
