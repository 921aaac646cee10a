import { useQuery } from '@tanstack/react-query'
import { getRouteApi, Link } from '@tanstack/react-router'
import { GavelIcon, PlusIcon } from 'lucide-react'
import { useEffect } from 'react'
import { ContextualTip } from '@/components/accounts/onboarding/ContextualTip'
import { PageHeading } from '@/components/community/PageHeading'
import { Button } from '@/components/ui/button'
import { Chip } from '@/components/ui/chip'
import { ChipRow } from '@/components/ui/chip-row'
import { EmptyState } from '@/components/ui/empty-state'
import { auctionsQuery, settleEndedAuctions } from '@/lib/community/auctions/auction-list-queries'
import { AUCTION_TABS } from '@/lib/community/auctions/auction-tabs'
import { AuctionList } from './AuctionList'

const route = getRouteApi('/auctions/')

export function AuctionsIndex() {
  const { sort = 'ending' } = route.useSearch()
  const navigate = route.useNavigate()
  const auctions = useQuery(auctionsQuery(sort))
  useEffect(() => void settleEndedAuctions(), [])

  return (
    <div className="grid grid-cols-1 gap-3">
      <PageHeading
        title="Auctions"
        mark={<GavelIcon />}
        action={
          <Button asChild variant="main" size="sm">
            <Link to="/auctions/new">
              <PlusIcon aria-hidden />
              Sell
            </Link>
          </Button>
        }
      >
        Live bidding on grails, slabs & chase cards.
      </PageHeading>
      <ContextualTip storageKey="tip.auctions">
        Bid on collector listings in real time — set a max, watch the timer, and win.
      </ContextualTip>
      <ChipRow aria-label="Which auctions">
        {AUCTION_TABS.map(({ value, label }) => (
          <Chip
            key={value}
            selected={value === sort}
            onClick={() => navigate({ search: { sort: value }, resetScroll: false })}
          >
            {label}
          </Chip>
        ))}
      </ChipRow>
      <AuctionList
        query={auctions}
        empty={
          <EmptyState
            icon={GavelIcon}
            title="No active auctions yet."
            action={
              <Button asChild variant="ghost">
                <Link to="/auctions/new">Start the first auction</Link>
              </Button>
            }
          />
        }
      />
    </div>
  )
}
