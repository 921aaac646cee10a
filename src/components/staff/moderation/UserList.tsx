import { useQuery } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import { BadgeCheckIcon, BanIcon, EyeOffIcon, GavelIcon, HandshakeIcon, UsersIcon } from 'lucide-react'
import { SellerTierBadge } from '@/components/sellers/trust/SellerTierBadge'
import { SELLER_TIERS } from '@/components/sellers/trust/seller-tiers'
import { ActionButton } from '@/components/staff/ActionButton'
import { CardRow, StaffCard } from '@/components/staff/StaffCard'
import { byId, StaffList } from '@/components/staff/StaffList'
import { Avatar } from '@/components/ui/avatar'
import { Badge } from '@/components/ui/badge'
import { Select } from '@/components/ui/select'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import {
  type Account,
  setSellerTier,
  setSuccessfulDeals,
  toggleBan,
  toggleShadowBan,
  toggleVerify,
  USERS_LIMIT,
  usersQuery,
} from '@/lib/staff/moderation/user-queries'
import { useStaffAction } from '@/lib/staff/staff-action'
import { StrikeButton } from './StrikeButton'

export function UserList() {
  const { user } = useAuth()
  const accounts = useQuery(usersQuery())
  return (
    <StaffList
      query={accounts}
      keyOf={byId}
      empty="No accounts yet."
      emptyIcon={UsersIcon}
      limit={USERS_LIMIT}
    >
      {(account) => (
        <StaffCard label={account.display_name}>
          <Standing account={account} />
          {account.id !== user?.id && <Controls account={account} />}
        </StaffCard>
      )}
    </StaffList>
  )
}

function Standing({ account }: { account: Account }) {
  return (
    <Link to="/seller/$id" params={{ id: account.id }} className="group flex items-center gap-3 rounded-sm">
      <Avatar name={account.display_name} src={account.avatar_url} />
      <div className="min-w-0">
        <CardRow className="gap-y-1">
          <span className="font-semibold text-base group-hover:text-gold">{account.display_name}</span>
          <SellerTierBadge tier={account.seller_tier} size="xs" />
          {account.banned && <Badge tone="bad">Banned</Badge>}
          {account.shadow_banned && (
            <Badge tone="bad">
              <EyeOffIcon aria-hidden />
              Shadow
            </Badge>
          )}
          {account.strike_count > 0 && (
            <Badge tone="bad">
              <GavelIcon aria-label="Strikes" />
              {account.strike_count}
            </Badge>
          )}
        </CardRow>
        <p className="text-ink-faint text-sm">@{account.username}</p>
      </div>
    </Link>
  )
}

function Controls({ account }: { account: Account }) {
  const { run } = useStaffAction()
  const { verified, banned } = account
  return (
    <CardRow className="sm:gap-x-1.5">
      <Select
        aria-label="Seller tier"
        className="w-full sm:w-44"
        value={account.seller_tier}
        onChange={(event) => run(setSellerTier(account, event.target.value))}
      >
        {Object.entries(SELLER_TIERS).map(([tier, { label }]) => (
          <option key={tier} value={tier}>
            {label}
          </option>
        ))}
      </Select>
      <ActionButton
        icon={BadgeCheckIcon}
        tone={verified ? 'gold' : undefined}
        title={verified ? 'Remove verification' : 'Mark as verified'}
        action={() => toggleVerify(account)}
      >
        {verified ? 'Verified' : 'Verify'}
      </ActionButton>
      <ActionButton
        icon={HandshakeIcon}
        title="Adjust successful deals count"
        action={() => setSuccessfulDeals(account)}
      >
        Deals: {account.successful_deals_override ?? 'auto'}
      </ActionButton>
      <StrikeButton sellerId={account.id}>Strike</StrikeButton>
      <ActionButton icon={EyeOffIcon} action={() => toggleShadowBan(account)}>
        {account.shadow_banned ? 'Un-shadow' : 'Shadow'}
      </ActionButton>
      <ActionButton icon={BanIcon} tone={banned ? undefined : 'danger'} action={() => toggleBan(account)}>
        {banned ? 'Unban' : 'Suspend'}
      </ActionButton>
    </CardRow>
  )
}
