/*
 * Lists the opportunity signals found among the holdings, each as a card that links to the price
 * page of its print. The signals arrive ready-made in the analysis with their kind and reason, and
 * their order is kept. An empty list gives a sentence instead.
 */
import { TargetIcon } from 'lucide-react'
import { Badge } from '@/components/ui/badge'
import { php } from '@/lib/collector/portfolio/figures'
import type { PortfolioIntel } from '@/lib/collector/portfolio/intelligence'
import { Block } from '../Block'
import { CardGrid, Thumbnail } from '../CardSummary'
import { PriceLink } from './PriceLink'

/**
 * A tone for each kind of signal, which is also the badge's text. `as const` keeps the tones as
 * literal types instead of plain strings, so the badge's tone can be type-checked.
 */
const OPP_TONE = {
  Accumulation: 'good',
  'Near ATH': 'warn',
  Cooling: 'bad',
  'Price Discovery': 'gold',
  Oversold: 'warn',
} as const

/**
 * The holding's id is the React key, so a holding may appear only once among the opportunities.
 */
export function OpportunitiesSection({ intel: { opportunities } }: { intel: PortfolioIntel }) {
  return (
    <Block icon={TargetIcon} title="Opportunities">
      {opportunities.length === 0 ? (
        <p className="text-ink-soft text-md">No opportunity signals on your current holdings.</p>
      ) : (
        <CardGrid>
          {opportunities.map(({ holding, kind, reason }) => (
            <li key={holding.id}>
              <PriceLink
                print={holding}
                className="flex h-full gap-3 rounded-sm bg-ground/60 p-2.5 hover:bg-ground"
              >
                <Thumbnail src={holding.imageUrl} className="w-10" />
                <span className="grid min-w-0 flex-1 grid-cols-1 text-ink-soft text-xs">
                  <span className="flex items-center justify-between gap-2">
                    <span className="truncate font-semibold text-ink text-md">{holding.name}</span>
                    <Badge tone={OPP_TONE[kind]} className="shrink-0">
                      {kind}
                    </Badge>
                  </span>
                  <span>
                    {holding.cardCode} · {php(holding.currentPhp)}
                  </span>
                  <span>{reason}</span>
                </span>
              </PriceLink>
            </li>
          ))}
        </CardGrid>
      )}
    </Block>
  )
}
