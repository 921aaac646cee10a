import { queryOptions, skipToken } from '@tanstack/react-query'
import { isDuplicate } from '@/lib/backend/is-duplicate'
import { supabase } from '@/lib/backend/supabase'

export type Follow = { id: string; muted: boolean }

export const followerCountQuery = (sellerId: string) =>
  queryOptions({
    queryKey: ['seller-follower-count', sellerId],
    queryFn: async () =>
      (await supabase.rpc('get_seller_follower_count', { _seller_id: sellerId }).throwOnError()).data,
  })

export const followQuery = (viewerId: string | undefined, sellerId: string) =>
  queryOptions({
    queryKey: ['seller-follow', viewerId, sellerId],
    queryFn: viewerId ? () => fetchFollow(viewerId, sellerId) : skipToken,
  })

async function fetchFollow(user_id: string, seller_id: string): Promise<Follow | null> {
  const read = supabase.from('seller_follows').select('id, muted').match({ user_id, seller_id })
  return (await read.maybeSingle().throwOnError()).data
}

export async function followSeller(user_id: string, seller_id: string): Promise<Follow | null> {
  const { data, error } = await supabase
    .from('seller_follows')
    .insert({ user_id, seller_id })
    .select('id, muted')
    .single()
  if (isDuplicate(error)) return fetchFollow(user_id, seller_id)
  if (error) throw new Error(error.message)
  return data
}

export async function unfollowSeller(user_id: string, seller_id: string): Promise<null> {
  await supabase.from('seller_follows').delete().match({ user_id, seller_id }).throwOnError()
  return null
}

export async function setMuted(id: string, muted: boolean): Promise<Follow> {
  const change = supabase.from('seller_follows').update({ muted }).eq('id', id)
  const { data } = await change.select('id, muted').maybeSingle().throwOnError()
  if (!data) throw new Error('You no longer follow this seller.')
  return data
}

export const blockQuery = (viewerId: string | undefined, sellerId: string) =>
  queryOptions({
    queryKey: ['block', viewerId, sellerId],
    queryFn: viewerId ? () => fetchIsBlocked(viewerId, sellerId) : skipToken,
  })

async function fetchIsBlocked(blocker_id: string, blocked_id: string) {
  const { data } = await supabase
    .from('blocked_users')
    .select('id')
    .match({ blocker_id, blocked_id })
    .throwOnError()
  return data.length > 0
}

export async function setBlocked(blocker_id: string, blocked_id: string, isBlocked: boolean) {
  const blocks = supabase.from('blocked_users')
  const pair = { blocker_id, blocked_id }
  const { error } = await (isBlocked ? blocks.insert(pair) : blocks.delete().match(pair))
  if (error && !isDuplicate(error)) throw new Error(error.message)
}
