import { useQuery } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import { GavelIcon } from 'lucide-react'
import { LocalTime } from '@/components/staff/LocalTime'
import { CardRow, StaffCard } from '@/components/staff/StaffCard'
import { byId, StaffList } from '@/components/staff/StaffList'
import { Badge } from '@/components/ui/badge'
import { STRIKES_LIMIT, type Strike, strikesQuery } from '@/lib/staff/moderation/strike-queries'

export function StrikeList() {
  const strikes = useQuery(strikesQuery())
  return (
    <StaffList
      query={strikes}
      keyOf={byId}
      empty="No strikes issued."
      emptyIcon={GavelIcon}
      limit={STRIKES_LIMIT}
    >
      {(strike) => <StrikeCard strike={strike} />}
    </StaffList>
  )
}

function StrikeCard({ strike }: { strike: Strike }) {
  const { seller } = strike
  const name = seller?.display_name ?? 'Unknown'
  return (
    <StaffCard label={`Strike against ${name}`}>
      <CardRow>
        <Link
          to="/seller/$id"
          params={{ id: strike.seller_id }}
          className="touch-target mr-auto font-semibold hover:text-gold"
        >
          {name} <span className="font-normal text-ink-faint">@{seller?.username}</span>
        </Link>
        <CardRow>
          <Badge tone="bad">{strike.severity}</Badge>
          {seller?.strike_count > 0 && <Badge>{seller.strike_count} total</Badge>}
          {seller?.banned && <Badge tone="bad">Banned</Badge>}
        </CardRow>
      </CardRow>
      <p>{strike.reason}</p>
      {strike.notes && <p className="text-ink-faint">{strike.notes}</p>}
      <LocalTime at={strike.created_at} className="text-ink-faint text-xs" />
    </StaffCard>
  )
}
