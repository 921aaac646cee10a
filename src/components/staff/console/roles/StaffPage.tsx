import { useQuery } from '@tanstack/react-query'
import { useNavigate } from '@tanstack/react-router'
import { CrownIcon, UsersIcon } from 'lucide-react'
import { useEffect, useState } from 'react'
import { ConsoleFrame } from '@/components/providers/ConsoleFrame'
import { IconTitle } from '@/components/staff/IconTitle'
import { StaffList } from '@/components/staff/StaffList'
import { Section } from '@/components/ui/section'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { toast } from '@/lib/base/toast'
import { type RoleChange, staffListQuery } from '@/lib/staff/console/role-queries'
import { PromoteUser } from './PromoteUser'
import { RoleChangeDialog } from './RoleChangeDialog'
import { StaffMemberCard } from './StaffMemberCard'

export function StaffPage() {
  const { isSuperAdmin, loading } = useAuth()
  const navigate = useNavigate()
  const isRefused = !loading && !isSuperAdmin

  useEffect(() => {
    if (!isRefused) return
    toast.error('Super Admin access required', { id: 'super-admin-access' })
    void navigate({ to: '/admin', replace: true })
  }, [isRefused, navigate])

  return isSuperAdmin && <StaffManagement />
}

function StaffManagement() {
  const staff = useQuery(staffListQuery())
  const [change, askChange] = useState<RoleChange | null>(null)
  return (
    <ConsoleFrame
      title={<IconTitle icon={CrownIcon}>Staff Management</IconTitle>}
      intro="Promote, demote, and manage Holvane staff. Only Super Admins can access this page."
      backLabel="Back to Admin"
    >
      <Section title={`Current Staff (${staff.isSuccess ? staff.data.length : '—'})`} className="mt-0">
        <StaffList
          query={staff}
          keyOf={(entry) => entry.user_id}
          empty="No staff members yet."
          emptyIcon={UsersIcon}
        >
          {(entry) => <StaffMemberCard entry={entry} onAskChange={askChange} />}
        </StaffList>
      </Section>
      {/* Needs the list of staff. Otherwise, it would offer to promote admins to moderators. */}
      {staff.data && (
        <PromoteUser staffIds={staff.data.map(({ user_id }) => user_id)} onAskChange={askChange} />
      )}
      {change && <RoleChangeDialog change={change} onClose={() => askChange(null)} />}
    </ConsoleFrame>
  )
}
