/*
 * Reads, searches, saves and deletes One Piece cards in their table. Reads use the imported
 * client, while writes use the one that the caller passes in. Database errors are thrown, so an
 * empty result means that no row matched.
 */
import type { z } from 'zod'
import { type BackendClient, supabase } from '@/lib/backend/supabase'
import type { cardSchema, cardSearchSchema } from './card-schema'

export async function readCard(code: string) {
  const { data } = await supabase.from('dozad_cards').select().eq('code', code).maybeSingle().throwOnError()
  return data
}

/**
 * Unknown codes are simply absent and the rows have no set order, so match them by code, not by
 * position.
 */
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
  const cards = query
    ? supabase.rpc('search_one_piece_cards', { _text: query }).select()
    : supabase.from('dozad_cards').select()
  // The code breaks ties between cards updated at the same moment. The search schema allows
  // fractions, so a limit of 20.5 is cut to 20.
  const { data } = await cards
    .order('updated_at', { ascending: false })
    .order('code')
    .limit(Math.floor(limit))
    .throwOnError()
  return data
}

const NO_IMAGE_COPY = {
  holvane_image_url: null,
  image_sync_status: null,
  image_synced_at: null,
  image_sync_error: null,
}

/** Saves a card. An existing one keeps our copy of its image, unless `dropsImageCopy` is set. */
export async function storeCard(input: z.output<typeof cardSchema>, admin: BackendClient, adminId: string) {
  const { dropsImageCopy, ...card } = input
  const { data } = await admin
    .from('dozad_cards')
    .upsert({ ...card, ...(dropsImageCopy && NO_IMAGE_COPY), created_by: adminId }, { onConflict: 'code' })
    .select()
    .single()
    .throwOnError()
  return data
}

export async function removeCard(code: string, admin: BackendClient) {
  // The returned codes show whether a row existed. Deleting an unknown code succeeds with
  // `isRemoved` false.
  const { data } = await admin.from('dozad_cards').delete().eq('code', code).select('code').throwOnError()
  return { ok: true as const, isRemoved: data.length > 0 }
}
