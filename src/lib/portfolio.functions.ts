import { createServerFn } from '@tanstack/react-start'
import { requireSupabaseAuth } from '@/lib/accounts/auth/require-supabase-auth'
import { worded } from '@/lib/base/worded'
import { deleteWatch, readWatchList, storeWatch } from '@/lib/collector/portfolio/watch-list.server'
import { AddWatchInput, WatchIdInput } from '@/lib/collector/portfolio/watch-schema'

export const addWatch = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .validator(worded(AddWatchInput))
  .handler(({ data, context }) => storeWatch(data, context))

export const removeWatch = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .validator(worded(WatchIdInput))
  .handler(({ data, context }) => deleteWatch(data.id, context))

export const listWatches = createServerFn({ method: 'GET' })
  .middleware([requireSupabaseAuth])
  .handler(({ context }) => readWatchList(context, Date.now()))
