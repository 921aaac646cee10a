/*
 * Shows a card's main price in a panel, with its source and details. PriceBox only lays out
 * finished strings, while PrintingPriceBox converts a printing's dollar price to pesos, formats
 * both and passes them on. Without a peso amount it falls back to dollars, and if those are null
 * too, PriceBox shows its message for a missing price.
 */
import { TrendingUpIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { Definition, DefinitionList } from '@/components/ui/definition-list'
import { Panel } from '@/components/ui/panel'
import type { PrimaryPrintingPrice } from '@/lib/catalogue/card-database/printings'
import { convertUsdToPhp, formatPhp, formatUsd } from '@/lib/catalogue/cards/external-price'

type PriceBoxProps = {
  title: string
  caption?: string
  /** Shown in large type. It is `null` if the card has no price. */
  price: string | null
  /**
   * Takes the place of the price when that is null. The source, rows and children are then hidden
   * as well.
   */
  missing?: string
  /** Shown under the price. */
  source?: string | null | false
  /** Labelled details below the price. Those without a value are left out. */
  rows?: Record<string, string | null | undefined | false>
  children?: ReactNode
}

/** The main price of a card's page. */
export function PriceBox({
  title,
  caption,
  price,
  missing = 'No market reference yet',
  source,
  rows = {},
  children,
}: PriceBoxProps) {
  // Filtering before rendering makes it possible to leave out the whole list, with its border,
  // when no row has a value. An empty string counts as no value.
  const facts = Object.entries(rows).filter(([, value]) => value)
  return (
    <Panel className="grid gap-3">
      <div>
        <h2 className="flex items-center gap-2 text-md">
          <TrendingUpIcon aria-hidden className="size-4 text-gold" />
          {title}
        </h2>
        {caption && <p className="text-ink-faint text-xs">{caption}</p>}
      </div>
      {price === null ? (
        <p className="text-ink-soft">{missing}</p>
      ) : (
        <>
          <div>
            <p className="price text-3xl">{price}</p>
            {source && <p className="text-ink-soft text-sm">{source}</p>}
          </div>
          {facts.length > 0 && (
            <DefinitionList className="border-line border-t pt-3">
              {facts.map(([term, value]) => (
                <Definition key={term} term={term}>
                  {value}
                </Definition>
              ))}
            </DefinitionList>
          )}
          {children && <div className="grid gap-1 text-ink-faint text-xs">{children}</div>}
        </>
      )}
    </Panel>
  )
}

/**
 * A rate of 0 is treated like null and gives null, which drops the row in PriceBox. A rate of 58.5
 * gives "$1 = ₱58.50 estimate".
 */
export const describeDollarRate = (rate: number | null) => (rate ? `$1 = ₱${rate.toFixed(2)} estimate` : null)

export const BASED_ON_MARKET_DATA = 'Based on available external market data and converted to PHP.'

type PrintingPriceBoxProps = { price: PrimaryPrintingPrice | null; rate: number | null; note?: string }

export function PrintingPriceBox({ price, rate, note }: PrintingPriceBoxProps) {
  const heading = { title: 'Estimated Market Reference', caption: 'External reference' }
  const dollars = formatUsd(price?.market_usd)
  const pesos = formatPhp(convertUsdToPhp(price?.market_usd, rate))
  // Testing `price` as well lets TypeScript treat it as present below, where its fields are read
  // directly.
  if (!price || !pesos) {
    // The line about the exchange rate appears only with a dollar price, since PriceBox hides the
    // source when the price is null.
    return <PriceBox {...heading} price={dollars} source="FX unavailable — showing USD source price only." />
  }
  // The rows appear in the order written here.
  const rows = {
    'PHP estimate:': pesos,
    'USD market:': dollars,
    'USD low:': formatUsd(price.low_usd),
    'Variant:': price.variant_label,
    'Condition:': price.condition,
    'FX:': describeDollarRate(rate),
  }
  return (
    <PriceBox {...heading} price={pesos} source="USD source · converted to PHP" rows={rows}>
      {note}
    </PriceBox>
  )
}
