import { ChevronRightIcon, StoreIcon, TagIcon } from 'lucide-react'
import { Button } from '@/components/ui/button'
import { cn } from '@/lib/base/cn'
import { type CardHubIdentity, listingsHref, sellHref } from '@/lib/catalogue/card-database/card-identity'

type CardHubActionsProps = { identity: CardHubIdentity; layout?: 'row' | 'stack'; className?: string }

/** What a collector can do with the card that a page shows. */
export function CardHubActions({ identity, layout = 'row', className }: CardHubActionsProps) {
  return (
    <div className={cn('flex gap-2.5', layout === 'row' ? 'flex-wrap *:grow' : 'flex-col', className)}>
      <Button variant="main" size="sm" asChild className="h-11">
        <a href={sellHref(identity)}>
          <TagIcon aria-hidden />
          List this card
        </a>
      </Button>
      <Button variant="quiet" size="sm" asChild className="h-11">
        <a href={listingsHref(identity)}>
          <StoreIcon aria-hidden />
          View listings
          <ChevronRightIcon aria-hidden />
        </a>
      </Button>
    </div>
  )
}
