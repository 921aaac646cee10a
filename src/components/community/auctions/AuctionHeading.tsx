import { useQueryClient } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import { HeartIcon, MapPinIcon, ShieldCheckIcon } from 'lucide-react'
import { TrustProfileBlock } from '@/components/sellers/trust/TrustProfileBlock'
import { Badge } from '@/components/ui/badge'
import { IconButton } from '@/components/ui/icon-button'
import { CATEGORIES, CONDITIONS, GAMES, LANGUAGES } from '@/data/marketplace'
import { useSignInGate } from '@/lib/accounts/auth/use-sign-in-gate'
import { useMark } from '@/lib/backend/use-mark'
import { type AuctionRecord, refreshAuctions } from '@/lib/community/auctions/auction-queries'
import { handleOf } from '@/lib/community/auctions/auction-state'
import { labelOf } from '@/lib/listings/labels'

/** The auction's item and its seller. */
export function AuctionHeading({ auction }: { auction: AuctionRecord }) {
  const { seller } = auction
  return (
    <header className="grid grid-cols-1 gap-2.5">
      <div className="flex items-start justify-between gap-3">
        <h1 className="min-w-0 pt-1.5 text-xl">{auction.title}</h1>
        <WatchButton auctionId={auction.id} />
      </div>
      <div className="flex flex-wrap gap-1.5">
        <Badge>{labelOf(GAMES, auction.game)}</Badge>
        <Badge>{labelOf(CATEGORIES, auction.category)}</Badge>
        <Badge>{labelOf(CONDITIONS, auction.condition)}</Badge>
        <Badge>{labelOf(LANGUAGES, auction.language)}</Badge>
        {auction.no_reserve && <Badge tone="gold">No Reserve</Badge>}
        {auction.location && (
          <Badge>
            <MapPinIcon aria-hidden />
            <span className="wrap-anywhere">{auction.location}</span>
          </Badge>
        )}
      </div>
      <Link
        to="/seller/$id"
        params={{ id: seller.id }}
        className="touch-target flex w-fit items-center gap-1.5 text-ink-soft text-md"
      >
        Seller: <span className="font-semibold text-gold">@{handleOf(seller)}</span>
        {seller.verified && <ShieldCheckIcon role="img" aria-label="Verified" className="size-4 text-good" />}
      </Link>
      <TrustProfileBlock userId={seller.id} variant="compact" />
    </header>
  )
}

function WatchButton({ auctionId }: { auctionId: string }) {
  const queryClient = useQueryClient()
  const passGate = useSignInGate(`/auctions/${auctionId}`)
  const { isOn, change, toggle } = useMark('auction_watches', auctionId, () => refreshAuctions(queryClient))
  return (
    <IconButton
      label="Watch"
      variant="plain"
      aria-pressed={isOn}
      busy={change.isPending}
      onClick={() => toggle(passGate())}
    >
      <HeartIcon className={isOn ? 'fill-gold text-gold' : undefined} />
    </IconButton>
  )
}
