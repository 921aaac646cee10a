import { BadgeCheckIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { joinFacts } from '@/components/catalogue/card-database/facts'
import { Badge } from '@/components/ui/badge'
import { Panel } from '@/components/ui/panel'
import { LANGUAGES } from '@/data/marketplace'
import { formatDate } from '@/lib/base/format-date'
import { formatPrice } from '@/lib/base/format-price'
import { formatRelativeTime } from '@/lib/base/relative-time'
import type { HubSale } from '@/lib/catalogue/card-hub/hub-reads'
import { labelOf } from '@/lib/listings/labels'

/** Returns the language and the age of a sale. The price is only valid for cards in that language. */
export const describeSale = ({ language, verified_at }: Pick<HubSale, 'language' | 'verified_at'>) =>
  joinFacts(labelOf(LANGUAGES, language), formatRelativeTime(verified_at, Date.now()))

/** A list of sales, with title, age and price. */
export function RecentSales({ sales }: { sales: HubSale[] }) {
  return (
    <SaleList>
      {sales.map(({ id, title, language, verified_at, final_price }) => (
        <li key={id}>
          <div className="min-w-0">
            <p className="truncate font-medium text-md">{title}</p>
            <p className="text-ink-faint text-xs">{describeSale({ language, verified_at })}</p>
          </div>
          <p className="price shrink-0">{formatPrice(final_price)}</p>
        </li>
      ))}
    </SaleList>
  )
}

/** A list of sales, with price, terms and date. */
export function VerifiedSales({ sales }: { sales: HubSale[] }) {
  return (
    <SaleList>
      {sales.map(({ id, final_price, transaction_type, condition, language, verified_at }) => (
        <li key={id}>
          <div className="min-w-0">
            <p className="flex items-center gap-2">
              <span className="price">{formatPrice(final_price)}</span>
              <Badge tone="good">
                <BadgeCheckIcon aria-hidden />
                Verified
              </Badge>
            </p>
            <p className="text-ink-faint text-xs capitalize">
              {joinFacts(
                transaction_type,
                condition?.replaceAll('_', ' '),
                language && labelOf(LANGUAGES, language),
              )}
            </p>
          </div>
          <p className="shrink-0 text-ink-soft text-sm">{formatDate(verified_at)}</p>
        </li>
      ))}
    </SaleList>
  )
}

function SaleList({ children }: { children: ReactNode }) {
  return (
    <Panel
      asChild
      className="divide-y divide-line/50 py-0 *:flex *:items-center *:justify-between *:gap-3 *:py-2.5"
    >
      <ul>{children}</ul>
    </Panel>
  )
}
