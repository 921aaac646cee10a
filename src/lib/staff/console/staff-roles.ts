import { groupBy } from '@/lib/base/group-by'

/** All staff roles, the highest first. */
export const STAFF_ROLES = ['super_admin', 'admin', 'moderator'] as const

/** "user" means no staff role. */
export type Role = (typeof STAFF_ROLES)[number] | 'user'

export const ROLE_LABELS: Record<Role, string> = {
  super_admin: 'Super Admin',
  admin: 'Admin',
  moderator: 'Moderator',
  user: 'User',
}

export const highestRole = (roles: string[]): Role =>
  STAFF_ROLES.find((role) => roles.includes(role)) ?? 'user'

type RoleRow = { user_id: string; role: string; assigned_by: string | null; assigned_at: string }

/** Returns one entry for each member, with their highest role and who last gave them a role. */
export function groupStaff(rows: RoleRow[]) {
  return [...groupBy(rows, (row) => row.user_id)].map(([user_id, own]) => {
    const { assigned_by, assigned_at } = own.reduce((latest, row) =>
      row.assigned_at > latest.assigned_at ? row : latest,
    )
    return { user_id, top: highestRole(own.map(({ role }) => role)), assigned_by, assigned_at }
  })
}

/** Ignores quotes, parentheses, commas and the @ of a username in a search for a person. */
export const cleanUserSearch = (text: string) =>
  text
    .replaceAll(/[\s"(),]+/g, ' ')
    .trim()
    .replace(/^@/, '')
