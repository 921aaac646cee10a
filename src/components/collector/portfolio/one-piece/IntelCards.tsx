/*
 * Four cards that present an already computed portfolio analysis: the score, the concentration
 * risk, an overview of health and a list of insights. They calculate nothing themselves apart from
 * rounding a share; the lookup tables turn the analysis's labels into colours, names and icons.
 * The score, risk and insights cards each deal with missing data in their own way, by a text or by
 * not appearing.
 */
import { ActivityIcon, GaugeIcon, LightbulbIcon, ShieldCheckIcon, TriangleAlertIcon } from 'lucide-react'
import { Definition, DefinitionList } from '@/components/ui/definition-list'
import { cn } from '@/lib/base/cn'
import type { PortfolioIntel } from '@/lib/collector/portfolio/intelligence'
import { nameSection } from '@/lib/discovery/price-alerts/alert-rule'
import { Block } from '../Block'
import { InfoPopover } from './badges'
import { PriceLink } from './PriceLink'

type IntelProps = { intel: PortfolioIntel }

/**
 * The keys have to match the score bands of the analysis word for word, as the band is both the
 * lookup key and the text on the card. A new band needs a colour here.
 */
const BAND_COLOURS = {
  Excellent: 'text-good',
  Healthy: 'text-good',
  Caution: 'text-warn',
  'High Risk': 'text-bad',
}
const LIQUIDITY_COLOURS = { Healthy: 'text-good', Mixed: 'text-warn', Low: 'text-bad' }
/**
 * Stable has no colour of its own, so its text keeps the colour it inherits.
 */
const MOMENTUM_COLOURS = { Up: 'text-good', Stable: undefined, Down: 'text-bad' }
/**
 * Shared by the risk card and the health card, so both use the same name and colour for a level.
 * The tint and icon serve the risk card alone.
 */
const CONCENTRATIONS = {
  high: { name: 'High', colour: 'text-bad', tint: 'bg-bad/8', icon: TriangleAlertIcon },
  medium: { name: 'Medium', colour: 'text-warn', tint: 'bg-warn/8', icon: ShieldCheckIcon },
  low: { name: 'Low', colour: 'text-good', tint: 'bg-good/8', icon: ShieldCheckIcon },
}

/**
 * The score and its band appear only once the analysis reports enough data. Until then a sentence
 * takes their place, so a score based on too little isn't shown.
 */
export function PortfolioScoreCard({ intel }: IntelProps) {
  const explanation = (
    <InfoPopover label="How is this score calculated?" title="Rule-based score">
      Combines diversification, concentration risk, 30D momentum, liquidity mix, cost-basis coverage, and
      active alert coverage. No predictions.
    </InfoPopover>
  )
  return (
    <Block icon={GaugeIcon} title="Portfolio Score" aside={explanation}>
      {intel.enoughData ? (
        <div className={BAND_COLOURS[intel.scoreBand]}>
          <p className="price text-3xl">
            {intel.score}
            <span className="text-ink-faint text-md"> / 100</span>
          </p>
          <p className="font-semibold text-md">{intel.scoreBand}</p>
        </div>
      ) : (
        <p className="text-ink-soft text-md">Building score as more data comes in.</p>
      )}
    </Block>
  )
}

/**
 * Without a top holding there is nothing to name or link to, so the card is left out. `topShare`
 * is already a percentage and is only rounded: 42.6 is shown as 43%.
 */
export function ConcentrationRiskCard({ intel: { topHolding, topShare, concentration } }: IntelProps) {
  if (!topHolding) return null
  const { name, colour, tint, icon } = CONCENTRATIONS[concentration]
  return (
    <Block icon={icon} title="Concentration Risk" className={tint}>
      <p className={cn('price text-xl', colour)}>{name}</p>
      <p className="text-ink-soft text-md">
        <b className="text-ink">{topShare.toFixed(0)}%</b> of your portfolio value is in{' '}
        <PriceLink print={topHolding} className="text-gold underline">
          {topHolding.name} ({nameSection(topHolding.raritySection, topHolding.variantIndex)})
        </PriceLink>
        .
      </p>
    </Block>
  )
}

/**
 * Unlike the risk card, this one is drawn even without a top holding, so the analysis must supply
 * a concentration level in that case too.
 */
export function PortfolioHealthCard({ intel }: IntelProps) {
  const concentration = CONCENTRATIONS[intel.concentration]
  return (
    <Block icon={ActivityIcon} title="Portfolio Health">
      <DefinitionList>
        <Definition term="Concentration">
          <span className={concentration.colour}>{concentration.name}</span>
        </Definition>
        <Definition term="Liquidity">
          <span className={LIQUIDITY_COLOURS[intel.liquidityLabel]}>{intel.liquidityLabel}</span>
        </Definition>
        <Definition term="Momentum">
          <span className={MOMENTUM_COLOURS[intel.momentumLabel]}>{intel.momentumLabel}</span>
        </Definition>
        <Definition term="Alerts">{intel.activeAlerts} active</Definition>
      </DefinitionList>
    </Block>
  )
}

/**
 * The insight texts double as React keys, so the same sentence must not occur twice in the list.
 */
export function InsightsFeed({ intel: { insights } }: IntelProps) {
  return (
    <Block icon={LightbulbIcon} title="Insights">
      {insights.length === 0 ? (
        <p className="text-ink-soft text-md">
          Not enough history yet. Insights will appear as Yuyutei snapshots accumulate.
        </p>
      ) : (
        <ul className="grid list-disc gap-1.5 pl-4 text-md marker:text-ink-faint">
          {insights.map((insight) => (
            <li key={insight}>{insight}</li>
          ))}
        </ul>
      )}
    </Block>
  )
}
