import { queryOptions } from '@tanstack/react-query'
import { containsText } from '@/lib/backend/literal-search'
import { readAll, readAllByIds } from '@/lib/backend/read-all'
import { sendWithRetries } from '@/lib/backend/send-with-retries'
import { supabase } from '@/lib/backend/supabase'
import type { StaffAction } from '@/lib/staff/staff-action'
import { cleanUserSearch, groupStaff, ROLE_LABELS, type Role } from './staff-roles'

export const staffListQuery = () => queryOptions({ queryKey: ['staff-list'], queryFn: fetchStaff })

export const userSearchQuery = (typed: string) =>
  queryOptions({
    queryKey: ['staff-user-search', typed],
    queryFn: () => searchUsers(cleanUserSearch(typed)),
    enabled: typed.trim().length >= 2,
  })

export type StaffEntry = Awaited<ReturnType<typeof fetchStaff>>[number]

const selectPeople = () => supabase.from('profiles').select('id, display_name, username, avatar_url, banned')

/** `user_roles` references accounts, not profiles, so the names need a second query. */
async function fetchStaff() {
  const staff = groupStaff(
    await readAll(() =>
      supabase.from('user_roles').select('*').order('assigned_at').order('user_id').order('role'),
    ),
  )
  const ids = staff.flatMap(({ user_id, assigned_by }) => (assigned_by ? [user_id, assigned_by] : [user_id]))
  const people = await readAllByIds(ids, (some) => selectPeople().in('id', some).order('id'))
  const find = (wanted: string | null) => people.find(({ id }) => id === wanted)
  return staff.map((entry) => ({ ...entry, profile: find(entry.user_id), assigner: find(entry.assigned_by) }))
}

async function searchUsers(text: string) {
  const matches = [containsText('username', text), containsText('display_name', text)]
  return (await selectPeople().or(matches.join(',')).limit(20).throwOnError()).data
}

export type RoleChange = { userId: string; name: string; role: Role }

/** The database logs the change and notifies the member. */
export const changeRole = ({ userId, role }: RoleChange, notes: string): StaffAction => ({
  write: () =>
    sendWithRetries(() =>
      supabase
        .rpc('set_user_role', { _target_user_id: userId, _new_role: role, _notes: notes.trim() || undefined })
        .throwOnError(),
    ),
  success: role === 'user' ? 'Staff access removed' : `Promoted to ${ROLE_LABELS[role]}`,
  stale: ['staff-list', 'staff-user-search', 'admin-logs'],
})
