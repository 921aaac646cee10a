import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'

export type AdminRefusal = 'Forbidden: admin role required' | 'Admin role required'

/** Lets admins and super admins pass. Everybody else, moderators too, gets the refusal as the call's answer. */
export async function assertAdmin(userId: string, refusal: AdminRefusal) {
  const { data: roles } = await supabaseAdmin
    .from('user_roles')
    .select('role')
    .eq('user_id', userId)
    .in('role', ['admin', 'super_admin'])
    .throwOnError()
  if (roles.length === 0) throw new Response(refusal, { status: 403 })
}
