import { useQuery } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import { BadgeCheckIcon, PlusIcon, RadioIcon, SearchIcon, Trash2Icon } from 'lucide-react'
import { type FormEvent, useState } from 'react'
import { ConsoleFrame } from '@/components/providers/ConsoleFrame'
import { ActionButton } from '@/components/staff/ActionButton'
import { IconTitle } from '@/components/staff/IconTitle'
import { StaffCard } from '@/components/staff/StaffCard'
import { StaffList } from '@/components/staff/StaffList'
import { Avatar } from '@/components/ui/avatar'
import { Button } from '@/components/ui/button'
import { IconButton } from '@/components/ui/icon-button'
import { Input } from '@/components/ui/input'
import {
  breakersQuery,
  grantAccess,
  revokeAccess,
  setVerified,
} from '@/lib/community/breaks/breaker-admin-queries'
import { displayNameOf } from '@/lib/staff/display-name-of'
import { useStaffAction } from '@/lib/staff/staff-action'
import { BreakerApplicationsPanel } from './BreakerApplicationsPanel'

export function AdminBreakers() {
  return (
    <ConsoleFrame
      title={<IconTitle icon={BadgeCheckIcon}>Breakers</IconTitle>}
      intro="Approve, verify, or revoke breaker access."
      backLabel="Back to Admin"
    >
      <BreakerApplicationsPanel brief />
      <GrantForm />
      <BreakerList />
    </ConsoleFrame>
  )
}

function GrantForm() {
  const [text, setText] = useState('')
  const { run, isRunning } = useStaffAction()

  async function grant(event: FormEvent) {
    event.preventDefault()
    if (await run(grantAccess(text))) setText('')
  }

  return (
    <form onSubmit={grant} className="flex gap-2 border-line border-t pt-4">
      <Input
        aria-label="Username or user UUID"
        placeholder="Username or user UUID"
        autoCapitalize="none"
        leading={<SearchIcon aria-hidden className="size-5" />}
        className="min-w-0 flex-1"
        value={text}
        onChange={(event) => setText(event.target.value)}
      />
      <Button type="submit" variant="main" busy={isRunning} className="px-3.5">
        <PlusIcon aria-hidden />
        Grant
      </Button>
    </form>
  )
}

function BreakerList() {
  const breakers = useQuery(breakersQuery())
  const revocation = useStaffAction()
  return (
    <StaffList
      query={breakers}
      keyOf={(breaker) => breaker.user_id}
      loading="Loading breakers…"
      empty="No approved breakers yet."
      emptyIcon={RadioIcon}
      className="gap-2"
    >
      {({ user_id, verified, profile }) => {
        const name = displayNameOf(profile, user_id)
        return (
          <StaffCard label={name} className="flex items-center p-2.5 pr-1">
            <Avatar name={name} src={profile?.avatar_url} />
            <div className="min-w-0 flex-1">
              <Link
                to="/breakers/$id"
                params={{ id: user_id }}
                className="touch-target flex items-center gap-1 font-semibold hover:text-gold"
              >
                <span className="truncate">{name}</span>
                {verified && <BadgeCheckIcon aria-label="Verified" className="size-4 shrink-0 text-gold" />}
              </Link>
              {profile?.username && <p className="truncate text-ink-faint text-sm">@{profile.username}</p>}
            </div>
            <ActionButton
              variant={verified ? 'plain' : 'ghost'}
              action={() => setVerified(user_id, !verified, 'Updated')}
            >
              {verified ? 'Unverify' : 'Verify'}
            </ActionButton>
            <IconButton
              label="Revoke"
              className="-ml-2 text-bad"
              disabled={revocation.isRunning}
              onClick={() => revocation.run(revokeAccess(user_id, name))}
            >
              <Trash2Icon />
            </IconButton>
          </StaffCard>
        )
      }}
    </StaffList>
  )
}
