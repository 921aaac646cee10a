/*
 * Draws one holding of the multi-game list, either a raw card or a graded slab. Whether the item
 * is graded decides several texts together: the quantity badge, the slab label and the wording for
 * a missing value. Missing optional details leave out their badges, while a missing value or price
 * source is stated in words.
 */
import { TriangleAlertIcon } from 'lucide-react'
import { Badge } from '@/components/ui/badge'
import { FigureGrid, FigureTile } from '@/components/ui/figure-tile'
import { Panel } from '@/components/ui/panel'
import { php } from '@/lib/collector/portfolio/figures'
import { labelGame, labelSlab, type ReferenceSource } from '@/lib/collector/portfolio/holding-terms'
import type { MultiHolding } from '@/lib/collector/portfolio/multi-holding'
import { BadgeRow, CardSummary, Thumbnail } from '../CardSummary'
import { RemoveHoldingButton } from '../RemoveHoldingButton'

/**
 * The keys are the possible values of a reference source. A holding with no source has no key
 * here, so `SourceBadge` handles null before looking up a label.
 */
const SOURCE_LABELS = {
  verified_sale: 'Holvane Verified Sale',
  external: 'External reference',
  manual: 'Manual value',
}

/**
 * Used twice for an anomaly: in the badge's tooltip, which adds what the price is below, and as a
 * paragraph that can be read without hovering.
 */
const ANOMALY_WARNING =
  'This estimated reference is currently below a lower/standard grade in the external source. Verify before pricing.'

export function MultiHoldingCard({ holding }: { holding: MultiHolding }) {
  const { estimatedValuePhp, sourceAnomaly } = holding
  // A slab shows the word "Slab" where a raw card shows its condition, and "GRADED" stands in for
  // a null or empty grading company.
  const isSlab = holding.itemType === 'graded'
  // Null and empty parts are removed before joining, so no stray separator appears: "AB" and "12"
  // give "AB · 12", "AB" alone gives "AB", and with neither the result is empty and the badge is
  // left out.
  const setAndNumber = [holding.setCode, holding.cardNumber].filter(Boolean).join(' · ')
  // Replaces the value only when the estimate is exactly null, so an estimate of 0 still appears
  // as an amount.
  const noValue = (
    <span className="font-normal font-sans text-ink-faint text-sm">
      {isSlab ? 'No graded reference yet' : 'No reference yet'}
    </span>
  )
  return (
    <Panel asChild className="flex flex-col gap-3">
      <li>
        <CardSummary
          picture={<Thumbnail src={holding.imageUrl} />}
          name={holding.cardName}
          code={holding.cardCode}
          action={<RemoveHoldingButton id={holding.id} name={holding.cardName} list="portfolio-multi" />}
        >
          <Badge>{labelGame(holding.game)}</Badge>
          {setAndNumber && <Badge>{setAndNumber}</Badge>}
          {holding.rarity && <Badge>{holding.rarity}</Badge>}
          {isSlab && (
            <Badge tone="gold">
              {labelSlab(holding.gradingCompany || 'GRADED', holding.grade, holding.gradeDesignation)}
            </Badge>
          )}
          <Badge>
            ×{holding.quantity} {isSlab ? 'Slab' : holding.condition}
          </Badge>
          {holding.certNumber && <Badge className="break-all">#{holding.certNumber}</Badge>}
        </CardSummary>
        <FigureGrid className="grid-cols-3">
          <FigureTile
            bare
            label="Value"
            className="*:whitespace-normal"
            value={estimatedValuePhp === null ? noValue : php(estimatedValuePhp)}
          />
          <FigureTile bare label="Cost" value={php(holding.totalCostPhp)} />
          <FigureTile bare label="Ref / unit" value={php(holding.referencePricePhp)} />
        </FigureGrid>
        <BadgeRow>
          <SourceBadge source={holding.referencePriceSource} />
          {isSlab && <Badge>Graded / Slab</Badge>}
          {sourceAnomaly && (
            <Badge tone="warn" title={`${ANOMALY_WARNING} (Below ${sourceAnomaly.beatenBy})`}>
              <TriangleAlertIcon aria-hidden />
              Source anomaly
            </Badge>
          )}
        </BadgeRow>
        {sourceAnomaly && <p className="text-warn text-xs">{ANOMALY_WARNING}</p>}
      </li>
    </Panel>
  )
}

function SourceBadge({ source }: { source: ReferenceSource | null }) {
  return (
    <Badge tone={source === 'verified_sale' ? 'good' : 'neutral'}>
      {source ? SOURCE_LABELS[source] : 'No reference yet'}
    </Badge>
  )
}
