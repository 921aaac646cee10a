/*
 * Holds the pieces that draw one grading upside result, shared by the home card and the admin
 * preview. One part shows the card with its confidence badge, the other its prices, and callers
 * place them together or use the badge alone. They keep no state and fetch nothing: all values
 * come from the result passed in, and the text helpers format them.
 */
import { Picture } from '@/components/catalogue/card-database/Picture'
import { Badge } from '@/components/ui/badge'
import { FigureGrid, FigureTile } from '@/components/ui/figure-tile'
import { capitalize } from '@/lib/base/capitalize'
import type { GradingUpsideResult } from '@/lib/collector/insights/upside-result'
import { nameOf, originOf, pct, php, times } from '@/lib/collector/insights/upside-texts'

type ResultProps = { result: GradingUpsideResult }

/** The card of a result, and how reliable its figures are. */
export function ResultIdentity({
  result,
  title,
  hasRarity,
}: ResultProps & { title?: string; hasRarity?: boolean }) {
  // A given `title` replaces the plain name, as in the preview's "#3 · …". The picture's alt text
  // still uses the card name, or "Card" if there is none.
  return (
    <div className="flex min-w-0 flex-1 items-center gap-3">
      <span className="h-17 w-12 shrink-0 overflow-hidden rounded-sm bg-ink/8">
        <Picture
          src={result.image_url}
          alt={result.card_name ?? 'Card'}
          className="size-full object-contain"
        />
      </span>
      <div className="min-w-0 flex-1">
        <p className="truncate font-semibold">{title ?? nameOf(result)}</p>
        <p className="truncate text-ink-faint text-sm">{originOf(result, hasRarity)}</p>
        <ConfidenceBadge level={result.confidence} />
      </div>
    </div>
  )
}

/**
 * Levels without an entry get no extra class and so keep the badge's normal look. The
 * `Record<string, string>` type hides that the lookup can be undefined.
 */
const CONFIDENCE_LOOKS: Record<string, string> = {
  high: 'bg-good text-ground',
  low: 'bg-transparent inset-ring inset-ring-ink-faint',
}

export function ConfidenceBadge({ level }: { level: string }) {
  return (
    <Badge title="Confidence" className={CONFIDENCE_LOOKS[level]}>
      {capitalize(level)}
    </Badge>
  )
}

type FiguresProps = ResultProps & {
  /**
   * The order is fixed but the wording is up to the caller: the third figure is the net upside in
   * pesos, labelled "Upside" on the home card and "Net" in the preview.
   */
  labels: [raw: string, psa10: string, upside: string]
  hasRatios?: boolean
}

/**
 * `hasRatios` adds the percentage and the multiplier, which makes five tiles. Their five columns
 * start at the `sm` width, whereas the three plain tiles sit in three columns at every width.
 */
export function ResultFigures({ result, labels: [raw, psa10, upside], hasRatios }: FiguresProps) {
  return (
    <FigureGrid className={hasRatios ? 'sm:grid-cols-5' : 'grid-cols-3'}>
      <FigureTile bare label={raw} value={php(result.raw_reference_php)} />
      <FigureTile bare label={psa10} value={php(result.psa10_reference_php)} />
      <FigureTile bare label={upside} value={php(result.estimated_net_upside_php)} className="text-good" />
      {hasRatios && (
        <>
          <FigureTile
            bare
            label="Upside %"
            value={pct(result.estimated_upside_percent)}
            className="text-good"
          />
          <FigureTile bare label="Multiplier" value={times(result.multiplier)} />
        </>
      )}
    </FigureGrid>
  )
}
