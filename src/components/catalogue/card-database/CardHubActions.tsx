import { ChevronRightIcon, StoreIcon, TagIcon } from 'lucide-react'
import { AddToPortfolioButton } from '@/components/collector/portfolio/add/AddToPortfolioButton'
import { AddToPortfolioMultiButton } from '@/components/collector/portfolio/add/AddToPortfolioMultiButton'
import { Button } from '@/components/ui/button'
import { cn } from '@/lib/base/cn'
import { type CardHubIdentity, listingsHref, sellHref } from '@/lib/catalogue/card-database/card-identity'

type CardHubActionsProps = { identity: CardHubIdentity; layout?: 'row' | 'stack'; className?: string }

/** The buttons on a card's page: list the card, add it to the portfolio, and view its listings. */
export function CardHubActions({ identity, layout = 'row', className }: CardHubActionsProps) {
  return (
    <div
      className={cn(
        'flex gap-2.5',
        layout === 'row' ? 'flex-wrap *:grow max-[22.5rem]:gap-2 max-[22.5rem]:*:px-2' : 'flex-col',
        className,
      )}
    >
      <Button variant="main" size="sm" asChild className="h-11">
        <a href={sellHref(identity)}>
          <TagIcon aria-hidden />
          List this card
        </a>
      </Button>
      <PortfolioAction identity={identity} className="h-11" />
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

/**
 * The button that adds the card to the portfolio. It differs by game. Lorcana has none, since portfolios
 * don't support its cards.
 */
export function PortfolioAction({ identity, className }: Omit<CardHubActionsProps, 'layout'>) {
  const { game, code, name, opPortfolio, listing: _listing, setName: _setName, ...facts } = identity
  if (opPortfolio) {
    const print = { ...opPortfolio, cardName: name, imageUrl: facts.imageUrl }
    return <AddToPortfolioButton label="Add to Portfolio" print={print} className={className} />
  }
  if (game === 'lorcana') return null
  return (
    <AddToPortfolioMultiButton
      card={{ game, cardCode: code, cardName: name, ...facts }}
      className={className}
    />
  )
}
