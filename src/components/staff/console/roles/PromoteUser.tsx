import { useQuery } from '@tanstack/react-query'
import { SearchIcon } from 'lucide-react'
import { useState } from 'react'
import { CardRow, StaffCard } from '@/components/staff/StaffCard'
import { byId, StaffList } from '@/components/staff/StaffList'
import { Button } from '@/components/ui/button'
import { SearchInput } from '@/components/ui/search-input'
import { Section } from '@/components/ui/section'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { type RoleChange, userSearchQuery } from '@/lib/staff/console/role-queries'
import { displayNameOf } from '@/lib/staff/display-name-of'
import { Person } from './Person'

type PromoteUserProps = { staffIds: string[]; onAskChange: (change: RoleChange) => void }

/** Promotes members, but not to super admin in one step: that is done from the list of staff. */
export function PromoteUser({ staffIds, onAskChange }: PromoteUserProps) {
  const { user } = useAuth()
  const [text, setText] = useState('')
  const search = userSearchQuery(text)
  const { data: found = [] } = useQuery(search)
  const members = useQuery({
    ...search,
    select: (people) => people.filter(({ id }) => id !== user?.id && !staffIds.includes(id)),
  })
  // All matches are in the list of staff above, so "No matches." would be wrong.
  const hasOnlyStaff = found.length > 0 && members.data?.length === 0

  return (
    <Section title="Promote a User" className="mt-1">
      <SearchInput
        aria-label="Username or display name"
        placeholder="Search by username or display name…"
        className="mb-3"
        value={text}
        onValueChange={setText}
      />
      {members.isEnabled && !hasOnlyStaff && (
        <StaffList query={members} keyOf={byId} empty="No matches." emptyIcon={SearchIcon} className="gap-2">
          {(person) => {
            const target = { userId: person.id, name: displayNameOf(person, person.id) }
            return (
              <StaffCard label={target.name} className="flex flex-wrap items-center p-2.5">
                <Person name={target.name} profile={person} />
                <CardRow>
                  <Button size="sm" onClick={() => onAskChange({ ...target, role: 'moderator' })}>
                    + Mod
                  </Button>
                  <Button size="sm" onClick={() => onAskChange({ ...target, role: 'admin' })}>
                    + Admin
                  </Button>
                </CardRow>
              </StaffCard>
            )
          }}
        </StaffList>
      )}
    </Section>
  )
}
