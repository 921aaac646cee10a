/*
 * Shows what the whole portfolio is worth, next to its cost and gain, and then splits the value by
 * game. The figures arrive already computed in `portfolio`; this code only formats them and
 * decides which notes to show.
 */
import { Badge } from '@/components/ui/badge'
import { FigureGrid, FigureTile } from '@/components/ui/figure-tile'
import { pluralize } from '@/lib/base/pluralize'
import type { CombinedPortfolio } from '@/lib/collector/portfolio/combined'
import { php } from '@/lib/collector/portfolio/figures'
import { labelGame } from '@/lib/collector/portfolio/holding-terms'
import { Block, SmallPrint } from './Block'
import { CostAndGain } from './Gain'

export function CombinedValueCard({ portfolio }: { portfolio: CombinedPortfolio }) {
  const { totalPhp, costPhp, gainPhp, gainPct, slabPhp, unpricedItems, games } = portfolio
  // The card disappears only if there is no value, no cost and no unpriced item. With a value of 0
  // and 2 unpriced items it stays, since the last note then explains why the total is 0.
  if (totalPhp <= 0 && costPhp <= 0 && unpricedItems === 0) return null
  // `empty:hidden` takes the grid out of the layout when `games` is empty.
  return (
    <Block title="Total Portfolio Value" aside={<Badge>Estimated Reference</Badge>}>
      <div>
        <p className="price text-3xl">{php(totalPhp)}</p>
        <CostAndGain costPhp={costPhp} gainPhp={gainPhp} gainPct={gainPct} />
      </div>
      <FigureGrid className="empty:hidden sm:grid-cols-4">
        {games.map(({ game, valuePhp, pricedCount }) => (
          <FigureTile
            key={game}
            className="bg-raised"
            label={labelGame(game)}
            value={php(valuePhp)}
            sub={pricedCount > 0 && `${pricedCount} priced`}
          />
        ))}
      </FigureGrid>
      {slabPhp > 0 && (
        <SmallPrint>
          Of which slabs: <b className="text-ink">{php(slabPhp)}</b> (graded items, already included in total
          — not added separately)
        </SmallPrint>
      )}
      <SmallPrint>
        Total includes raw and graded items with available reference prices. Unpriced items are excluded.
      </SmallPrint>
      {unpricedItems > 0 && (
        <SmallPrint>
          {pluralize(unpricedItems, 'multi-game item')} excluded from value (no reference price).
        </SmallPrint>
      )}
    </Block>
  )
}
