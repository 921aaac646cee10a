import { ExternalLinkIcon, Trash2Icon } from 'lucide-react'
import { Badge } from '@/components/ui/badge'
import { IconButton } from '@/components/ui/icon-button'
import { Panel } from '@/components/ui/panel'
import { formatJpy } from '@/lib/catalogue/cards/external-price'
import { php } from '@/lib/collector/portfolio/figures'
import type { WatchEntry } from '@/lib/collector/portfolio/watch-list.server'
import { useUnwatch } from '@/lib/discovery/watches/use-variant-watch'
import { BadgeRow, CardSummary, Thumbnail } from '../CardSummary'
import { ChangeChip, IntelBadge, LiquidityBadge } from './badges'
import { PriceLink } from './PriceLink'

export function WatchCard({ watch }: { watch: WatchEntry }) {
  const { cardCode, raritySection, variantIndex } = watch
  const removal = useUnwatch()
  const removeButton = (
    <IconButton label={`Remove ${watch.name}`} onClick={() => removal.mutate(watch.id)}>
      <Trash2Icon />
    </IconButton>
  )
  return (
    <Panel asChild className="flex flex-col gap-3">
      <li>
        <CardSummary
          picture={<Thumbnail src={watch.imageUrl} />}
          name={watch.name}
          code={cardCode}
          action={removeButton}
        >
          {raritySection && (
            <Badge tone="gold" className="font-mono">
              {raritySection} #{variantIndex}
            </Badge>
          )}
          {watch.currentJpy !== null && (
            <>
              <span className="price text-md">{formatJpy(watch.currentJpy)}</span>
              <span className="text-ink-soft text-sm">{php(watch.currentPhp)}</span>
            </>
          )}
        </CardSummary>
        <BadgeRow>
          <ChangeChip label="24H" pct={watch.pct24h} />
          <ChangeChip label="7D" pct={watch.pct7d} />
          {watch.positionVsAth !== null && <AthBadge below={watch.positionVsAth} athJpy={watch.athJpy} />}
          <IntelBadge value={watch.intel} />
          <LiquidityBadge of={watch} />
          {watch.activeAlertCount > 0 && <Badge tone="gold">🔔 {watch.activeAlertCount} Active</Badge>}
        </BadgeRow>
        {raritySection && (
          <PriceLink
            print={{ cardCode, raritySection, variantIndex: variantIndex ?? 1 }}
            className="link mt-auto inline-flex items-center gap-1 self-start text-sm"
          >
            Intelligence
            <ExternalLinkIcon aria-hidden className="size-3.5" />
          </PriceLink>
        )}
      </li>
    </Panel>
  )
}

function AthBadge({ below, athJpy }: { below: number; athJpy: number | null }) {
  const tone = below >= 20 ? 'good' : below <= 2 ? 'warn' : 'neutral'
  return (
    <Badge tone={tone} title={`ATH ${formatJpy(athJpy)}`}>
      {`${below >= 0 ? '-' : '+'}${Math.abs(below).toFixed(1)}% vs ATH`}
    </Badge>
  )
}
