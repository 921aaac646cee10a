import type { z } from 'zod'
import { holdsText } from '@/lib/backend/literal-search'
import { type BackendClient, supabase } from '@/lib/backend/supabase'
import type { cardSchema, cardSearchSchema } from './card-schema'

export async function readCard(code: string) {
  const { data } = await supabase.from('dozad_cards').select().eq('code', code).maybeSingle().throwOnError()
  return data
}

export async function readCards(codes: string[]) {
  if (codes.length === 0) return []
  const { data } = await supabase
    .from('dozad_cards')
    .select()
    .in('code', [...new Set(codes)])
    .throwOnError()
  return data
}

export async function findCards({ query, limit }: z.output<typeof cardSearchSchema>) {
  const cards = supabase.from('dozad_cards').select()
  if (query) cards.or(`${holdsText('code', query)},${holdsText('name', query)}`)
  const { data } = await cards
    .order('updated_at', { ascending: false })
    .order('code')
    .limit(Math.floor(limit))
    .throwOnError()
  return data
}

/** The columns of our own copy of the image are not written, so a replaced card keeps it. */
export async function storeCard(card: z.output<typeof cardSchema>, admin: BackendClient, adminId: string) {
  const { data } = await admin
    .from('dozad_cards')
    .upsert({ ...card, created_by: adminId }, { onConflict: 'code' })
    .select()
    .single()
    .throwOnError()
  return data
}

export async function removeCard(code: string, admin: BackendClient) {
  await admin.from('dozad_cards').delete().eq('code', code).throwOnError()
  return { ok: true as const }
}
