import { isRedirect } from '@tanstack/react-router'
import { createCsrfMiddleware, createMiddleware, createStart } from '@tanstack/react-start'
import { authenticate } from '@/lib/accounts/auth/require-supabase-auth'
import { hasLargeBody, isBounded } from '@/lib/backend/input-size'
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

/** Here admins store the results of whole runs. Nobody else's input gets as far as their schemas. */
const WITHOUT_LIMIT = ['saveCoverageScan', 'persistAiGameTraces']

/** Stands before every schema. */
const refuseEndlessInput = createMiddleware({ type: 'function' }).server(({ next, data, serverFnMeta }) => {
  if (!WITHOUT_LIMIT.includes(serverFnMeta.name) && !isBounded(data))
    throw new Response('This is too much to send at once.', { status: 413 })
  return next()
})

/** An input is parsed before its function asks who sends it, and only members have a large one to send. */
const refuseStrangersLargeInput = createMiddleware().server(async ({ next, request, handlerType }) => {
  if (handlerType === 'serverFn' && hasLargeBody(request)) await authenticate(request)
  return next()
})

export const startInstance = createStart(() => ({
  // Naming any middleware here replaces the framework's own list, so its check against forged calls is listed too.
  requestMiddleware: [
    createCsrfMiddleware({ filter: ({ handlerType }) => handlerType === 'serverFn' }),
    refuseStrangersLargeInput,
  ],
  functionMiddleware: [readRefusal, sendAccessToken, refuseEndlessInput],
}))
