import { createMiddleware, createServerFn } from '@tanstack/react-start'
import { setResponseHeader } from '@tanstack/react-start/server'
import { requireSupabaseAuth } from '@/lib/accounts/auth/require-supabase-auth'
import { parseInput } from '@/lib/base/parse-input'
import {
  listShareableItems,
  readOwnShare,
  refreshSnapshot,
  replaceToken,
  saveShare,
  switchShare,
} from '@/lib/collector/portfolio/share/own-share.server'
import { readPublicShare } from '@/lib/collector/portfolio/share/public-share.server'
import { ShareActiveInput, ShareInput, ShareTokenInput } from '@/lib/collector/portfolio/share/share-schema'

export const getMyShare = createServerFn({ method: 'GET' })
  .middleware([requireSupabaseAuth])
  .handler(({ context }) => readOwnShare(context))

export const listMyShareableItems = createServerFn({ method: 'GET' })
  .middleware([requireSupabaseAuth])
  .handler(({ context }) => listShareableItems(context))

export const createOrUpdateShare = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .validator(parseInput(ShareInput))
  .handler(({ data, context }) => saveShare(data, context))

export const setShareActive = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .validator(parseInput(ShareActiveInput))
  .handler(({ data, context }) => switchShare(data.isActive, context))

export const regenerateShareToken = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .handler(({ context }) => replaceToken(context))

export const refreshMyShareSnapshot = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .handler(({ context }) => refreshSnapshot(context))

/** Forbids caching: with a cached response, a link would still work after its owner has disabled it. */
const forbidCaching = createMiddleware({ type: 'function' }).server(({ next }) => {
  setResponseHeader('cache-control', 'no-store, no-cache, must-revalidate, max-age=0')
  return next()
})

export const getPublicShare = createServerFn({ method: 'POST' })
  .middleware([forbidCaching])
  .validator(parseInput(ShareTokenInput))
  .handler(({ data }) => readPublicShare(data.token, Date.now()))
