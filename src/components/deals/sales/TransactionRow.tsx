import { MapPinIcon, PackageIcon, ShieldCheckIcon, TruckIcon } from 'lucide-react'
import { RowPhoto } from '@/components/accounts/profile/RowPhoto'
import { StarRating } from '@/components/sellers/trust/StarRating'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { Panel } from '@/components/ui/panel'
import { formatShortDate } from '@/lib/base/format-date'
import { formatPrice } from '@/lib/base/format-price'
import { NOT_REVIEWABLE, type ReviewSubject } from '@/lib/deals/reviews/review-queries'
import { isEditable } from '@/lib/deals/reviews/review-rules'
import { itemOf, sideOf, TRANSACTION_TYPES } from '@/lib/deals/sales/sale-facts'
import type { Sale } from '@/lib/deals/sales/sale-queries'
import { labelOf } from '@/lib/listings/labels'
import { PartyLink } from './PartyLink'
import { SoldItemLink } from './SoldItemLink'

export function TransactionRow({
  sale,
  userId,
  existing,
  onReview,
}: ReviewSubject & { onReview: () => void }) {
  const item = itemOf(sale)
  const title = item?.title ?? sale.title
  const { role, other } = sideOf(sale, userId)
  return (
    <Panel asChild className="grid grid-cols-1 gap-2.5">
      <li>
        <div className="flex gap-3">
          <SoldItemLink sale={sale} aria-label={title} className="flex shrink-0 self-start">
            <RowPhoto src={item?.picture} />
          </SoldItemLink>
          <div className="min-w-0">
            <h3 className="line-clamp-2">{title}</h3>
            <p className="text-ink-soft text-sm">
              {role === 'buyer' ? 'Bought from' : 'Sold to'} <PartyLink party={other} />
            </p>
            <p className="price">{formatPrice(sale.final_price)}</p>
            <SaleBadges sale={sale} />
          </div>
        </div>
        <div className="flex flex-wrap items-center gap-x-2.5 gap-y-1">
          {existing && (
            <>
              <StarRating value={existing.stars} />
              <span className="text-ink-soft text-sm">Reviewed</span>
            </>
          )}
          {!sale.earns_trust && <p className="text-ink-soft text-sm">{NOT_REVIEWABLE}</p>}
          {other && sale.earns_trust && (!existing || isEditable(existing, Date.now())) && (
            <Button size="sm" variant={existing ? 'plain' : 'ghost'} onClick={onReview}>
              {existing ? 'Edit' : 'Write review'}
            </Button>
          )}
          <SoldItemLink sale={sale} className="link ml-auto text-sm">
            Details
          </SoldItemLink>
        </div>
      </li>
    </Panel>
  )
}

function SaleBadges({ sale: { transaction_type: type, verified_at } }: { sale: Sale }) {
  const TypeIcon = type === 'meetup' ? MapPinIcon : type === 'shipped' ? TruckIcon : PackageIcon
  return (
    <p className="mt-1 flex flex-wrap gap-1.5">
      <Badge tone="good">
        <ShieldCheckIcon aria-hidden />
        Verified
      </Badge>
      <Badge>
        <TypeIcon aria-hidden />
        {labelOf(TRANSACTION_TYPES, type)}
      </Badge>
      {verified_at && <Badge>{formatShortDate(verified_at)}</Badge>}
    </p>
  )
}
