import { CrownIcon, ShieldCheckIcon, ShieldIcon, UserIcon } from 'lucide-react'
import { ActionButton } from '@/components/staff/ActionButton'
import { LocalTime } from '@/components/staff/LocalTime'
import { CardRow, StaffCard } from '@/components/staff/StaffCard'
import { Badge } from '@/components/ui/badge'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import type { RoleChange, StaffEntry } from '@/lib/staff/console/role-queries'
import { ROLE_LABELS, type Role, STAFF_ROLES } from '@/lib/staff/console/staff-roles'
import { displayNameOf } from '@/lib/staff/display-name-of'
import { Person } from './Person'

const ROLE_META = {
  super_admin: { label: ROLE_LABELS.super_admin, icon: CrownIcon, tone: 'gold' },
  admin: { label: ROLE_LABELS.admin, icon: ShieldCheckIcon, tone: 'info' },
  moderator: { label: ROLE_LABELS.moderator, icon: ShieldIcon, tone: 'warn' },
  user: { label: ROLE_LABELS.user, icon: UserIcon, tone: 'neutral' },
} as const

type StaffMemberCardProps = { entry: StaffEntry; onAskChange: (change: RoleChange) => void }

export function StaffMemberCard({ entry, onAskChange }: StaffMemberCardProps) {
  const isViewer = useAuth().user?.id === entry.user_id
  const name = displayNameOf(entry.profile, entry.user_id)
  const top = ROLE_META[entry.top]
  const ask = (role: Role) => onAskChange({ userId: entry.user_id, name, role })
  return (
    <StaffCard label={name}>
      <CardRow>
        <Person name={name} profile={entry.profile} isViewer={isViewer} />
        <Badge tone={top.tone} className="uppercase">
          <top.icon aria-hidden />
          {top.label}
        </Badge>
      </CardRow>
      <CardRow className="text-ink-faint text-xs">
        <p>
          assigned <LocalTime at={entry.assigned_at} dateOnly />{' '}
          {entry.assigner && `by @${entry.assigner.username}`}
        </p>
        {entry.profile?.banned && <Badge tone="bad">Banned</Badge>}
      </CardRow>
      {!isViewer && (
        <CardRow>
          {STAFF_ROLES.filter((role) => role !== entry.top).map((role) => (
            <ActionButton key={role} icon={ROLE_META[role].icon} onClick={() => ask(role)}>
              Make {ROLE_META[role].label}
            </ActionButton>
          ))}
          <ActionButton icon={UserIcon} tone="danger" onClick={() => ask('user')}>
            Remove staff access
          </ActionButton>
        </CardRow>
      )}
    </StaffCard>
  )
}
