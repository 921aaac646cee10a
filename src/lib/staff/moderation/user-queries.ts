import { queryOptions } from '@tanstack/react-query'
import type { Tables, TablesUpdate } from '@/lib/backend/database-types'
import { supabase } from '@/lib/backend/supabase'
import { toast } from '@/lib/base/toast'
import { logAdminAction, requireChange, type StaffAction } from '@/lib/staff/staff-action'
import { parseDealsOverride } from './deals-override'

export type Account = Tables<'profiles'>

export const USERS_LIMIT = 100

export const usersQuery = () => queryOptions({ queryKey: ['admin-users'], queryFn: fetchUsers })

async function fetchUsers() {
  const newest = supabase.from('profiles').select('*').order('created_at', { ascending: false })
  // Without a unique last key, a change could move its row, and the next click would hit another member.
  return (await newest.order('id').limit(USERS_LIMIT).throwOnError()).data
}

const QUERIES_WITH_ACCOUNTS = [
  'admin-users',
  'admin-strikes',
  'admin-trust-suspicious',
  'admin-listings',
  'admin-stats',
  'admin-listing-detail',
  'seller-profile',
  'trust-stats',
  'listings',
]

const changeAccount = (id: string, patch: TablesUpdate<'profiles'>, success: string): StaffAction => ({
  write: () => requireChange('account', supabase.from('profiles').update(patch).eq('id', id).select('id')),
  success,
  stale: QUERIES_WITH_ACCOUNTS,
})

export const toggleBan = ({ id, banned }: Account) =>
  changeAccount(id, { banned: !banned }, banned ? 'User unbanned' : 'User banned')

export const toggleVerify = ({ id, verified }: Account) =>
  changeAccount(id, { verified: !verified }, verified ? 'Verification removed' : 'Seller verified')

/** Any tier above "new" also verifies the seller. Going back to "new" doesn't undo that. */
export const setSellerTier = ({ id }: Account, tier: string) =>
  changeAccount(id, { seller_tier: tier, ...(tier !== 'new' && { verified: true }) }, `Tier set to ${tier}`)

export function toggleShadowBan({ id, shadow_banned }: Account): StaffAction {
  const { write, success, stale } = changeAccount(
    id,
    { shadow_banned: !shadow_banned },
    shadow_banned ? 'Shadow ban removed' : 'User shadow-banned',
  )
  return {
    write: async () => {
      await write()
      await logAdminAction(shadow_banned ? 'shadow_unban' : 'shadow_ban', 'profile', id)
    },
    success,
    stale: [...stale, 'admin-logs'],
  }
}

/** Asks for a number of deals that the seller's page shows instead of the automatic count. */
export function setSuccessfulDeals({ id, successful_deals_override }: Account): StaffAction | null {
  const answer = window.prompt(
    'Set successful deals override (number, blank to clear and use auto-count):',
    String(successful_deals_override ?? ''),
  )
  if (answer === null) return null
  const count = parseDealsOverride(answer)
  if (count === 'invalid') {
    toast.error('Enter a non-negative number')
    return null
  }
  const success = count === null ? 'Override cleared' : `Successful deals set to ${count}`
  return changeAccount(id, { successful_deals_override: count }, success)
}
