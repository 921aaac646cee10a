/*
 * Draws one One Piece holding: its print, value, cost and gain, its market badges, and a row of
 * actions. The actions open the price page, set an alert, edit the holding or remove it. The alert
 * and edit dialogs are loaded lazily and opened from their own buttons, so the card itself keeps
 * no state.
 */
import { BellIcon, BellRingIcon, ExternalLinkIcon, PencilIcon } from 'lucide-react'
import { Badge } from '@/components/ui/badge'
import { FigureGrid, FigureTile } from '@/components/ui/figure-tile'
import { IconButton } from '@/components/ui/icon-button'
import { LazyDialog } from '@/components/ui/lazy-dialog'
import { lazyOverlay } from '@/components/ui/lazy-part'
import { Panel } from '@/components/ui/panel'
import { php } from '@/lib/collector/portfolio/figures'
import type { SummaryHolding } from '@/lib/collector/portfolio/summary'
import { BadgeRow, CardSummary, Thumbnail } from '../CardSummary'
import { Gain } from '../Gain'
import { RemoveHoldingButton } from '../RemoveHoldingButton'
import { ChangeChip, IntelBadge, LiquidityBadge, LiquidityInfo, OpportunityBadge } from './badges'
import { PriceLink } from './PriceLink'

/**
 * The dynamic import keeps the dialog's code out of the card's own bundle. The string has to match
 * the name the module exports.
 */
const EditHoldingModal = lazyOverlay(() => import('./EditHoldingModal'), 'EditHoldingModal')
const WatchAlertsModal = lazyOverlay(
  () => import('@/components/discovery/watches/WatchAlertsModal'),
  'WatchAlertsModal',
)

/**
 * `watchId` is the id of the alert watch on this exact print, or null if there is none.
 */
type HoldingCardProps = { holding: SummaryHolding; watchId: string | null }

/**
 * The card's outer list element is an `li`, so it has to be placed in a list.
 */
export function HoldingCard({ holding, watchId }: HoldingCardProps) {
  // The picture is a second link to the page that "View Price Intelligence" opens below. It is
  // taken out of the tab order and hidden from screen readers, so that their users meet this link
  // once per card and not twice.
  const picture = (
    <PriceLink print={holding} tabIndex={-1} aria-hidden>
      <Thumbnail src={holding.imageUrl} />
    </PriceLink>
  )
  return (
    <Panel asChild className="flex flex-col gap-3 pb-1">
      <li>
        <CardSummary picture={picture} name={holding.name} code={holding.cardCode}>
          <Badge tone="gold" className="font-mono">
            {holding.raritySection}
          </Badge>
          <Badge>#{holding.variantIndex}</Badge>
          <Badge>
            ×{holding.quantity} {holding.condition}
          </Badge>
        </CardSummary>
        <FigureGrid className="flex flex-wrap gap-x-4 min-[22rem]:justify-between">
          <FigureTile bare label="Value" value={php(holding.currentPhp)} />
          <FigureTile bare label="Cost" value={php(holding.totalCostPhp)} />
          <FigureTile
            bare
            label="Gain"
            className="min-[22rem]:text-end min-[22rem]:*:justify-end"
            value={<Gain gainPhp={holding.gainPhp} gainPct={holding.gainPct} />}
          />
        </FigureGrid>
        <BadgeRow>
          <LiquidityBadge of={holding} />
          <LiquidityInfo of={holding} />
          <IntelBadge value={holding.intel} />
          <OpportunityBadge {...holding.opportunity} />
          <ChangeChip label="30D" pct={holding.pct30d} />
        </BadgeRow>
        <div className="mt-auto flex justify-between border-line/50 border-t pt-1">
          <IconButton label="View Price Intelligence" asChild>
            <PriceLink print={holding}>
              <ExternalLinkIcon aria-hidden />
            </PriceLink>
          </IconButton>
          <SetAlertButton holding={holding} watchId={watchId} />
          <EditHoldingButton holding={holding} />
          <RemoveHoldingButton id={holding.id} name={holding.name} list="portfolio-summary" />
        </div>
      </li>
    </Panel>
  )
}

/**
 * The watch id decides both the bell's look and what the dialog is told: with an id the bell is
 * ringing and gold and `isWatched` is true, with null it is plain and `isWatched` is false.
 */
function SetAlertButton({ holding, watchId }: HoldingCardProps) {
  const { cardCode, raritySection, variantIndex, name } = holding
  // These names are the dialog's props, as the object is spread into it. That is why `name` and
  // `watchId` are renamed here.
  const watch = { cardCode, raritySection, variantIndex, cardName: name, existingWatchId: watchId }
  return (
    <LazyDialog
      trigger={
        <IconButton label="Set price alert">
          {watchId ? <BellRingIcon className="text-gold" /> : <BellIcon />}
        </IconButton>
      }
    >
      {(state) => <WatchAlertsModal {...state} {...watch} isWatched={watchId !== null} />}
    </LazyDialog>
  )
}

/**
 * The dialog is mounted only while open. Closing it discards its edits, so it starts from the
 * stored holding the next time, whereas the alert dialog above is rendered in both states and
 * receives them as props.
 */
function EditHoldingButton({ holding }: { holding: SummaryHolding }) {
  return (
    <LazyDialog
      trigger={
        <IconButton label="Edit holding">
          <PencilIcon />
        </IconButton>
      }
    >
      {({ open, onOpenChange }) =>
        open && <EditHoldingModal holding={holding} onClose={() => onOpenChange(false)} />
      }
    </LazyDialog>
  )
}
