import { createServerFn } from '@tanstack/react-start'
import { z } from 'zod'
import { requireSupabaseAuth } from '@/lib/accounts/auth/require-supabase-auth'
import type { BackendClient } from '@/lib/backend/supabase'
import {
  findCards,
  readCard,
  readCards,
  removeCard,
  storeCard,
} from '@/lib/catalogue/one-piece/card-rows.server'
import { cardCodeSchema, cardSchema, cardSearchSchema } from '@/lib/catalogue/one-piece/card-schema'
import { fetchDozadSetCards, fetchDozadSets } from '@/lib/catalogue/one-piece/dozad-sets.server'

async function assertAdmin({ supabase }: { supabase: BackendClient }) {
  if (!(await supabase.rpc('is_admin')).data) throw new Error('Admin role required')
}

export const getCardByCode = createServerFn({ method: 'GET' })
  .validator(z.object({ code: cardCodeSchema }))
  .handler(({ data }) => readCard(data.code))

export const getCardsByCodes = createServerFn({ method: 'POST' })
  .validator(z.object({ codes: z.array(cardCodeSchema).max(500) }))
  .handler(({ data }) => readCards(data.codes))

export const searchCards = createServerFn({ method: 'POST' })
  .validator(cardSearchSchema)
  .handler(({ data }) => findCards(data))

export const listDozadSets = createServerFn({ method: 'GET' }).handler(() => fetchDozadSets())

export const listDozadCardsBySet = createServerFn({ method: 'POST' })
  .validator(
    z.object({
      set_code: z.string().trim().min(1).max(40),
      query: z.string().trim().max(80).optional(),
      limit: z.int().min(1).max(2000).default(200),
      offset: z.int().min(0).max(10_000).default(0),
    }),
  )
  .handler(({ data }) => fetchDozadSetCards(data))

export const upsertCard = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .validator(cardSchema)
  .handler(async ({ data, context }) => {
    await assertAdmin(context)
    return storeCard(data, context.supabase, context.userId)
  })

export const deleteCard = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .validator(z.object({ code: cardCodeSchema }))
  .handler(async ({ data, context }) => {
    await assertAdmin(context)
    return removeCard(data.code, context.supabase)
  })
