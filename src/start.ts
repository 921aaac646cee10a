import { createCsrfMiddleware, createMiddleware, createStart } from '@tanstack/react-start'
import { supabase } from '@/lib/backend/supabase'

/** Sends the session's current token with every server-function call; the client renews it when it is due. */
const sendAccessToken = createMiddleware({ type: 'function' }).client(async ({ next }) => {
  if (typeof window === 'undefined') return next()
  const { data } = await supabase.auth.getSession()
  const token = data.session?.access_token
  return next({ headers: token ? { authorization: `Bearer ${token}` } : {} })
})

export const startInstance = createStart(() => ({
  // Naming any middleware here replaces the framework's own list, so its check against forged calls is listed too.
  requestMiddleware: [createCsrfMiddleware({ filter: ({ handlerType }) => handlerType === 'serverFn' })],
  functionMiddleware: [sendAccessToken],
}))
