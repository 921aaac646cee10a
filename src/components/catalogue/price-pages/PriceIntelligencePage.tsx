/*
 * Shows the price page of one print, which the URL names by card code, rarity section and variant
 * number. The parameters are parsed first, and the result drives one query that brings the shop
 * price, the rate, the trend and the market figures together. The page then picks one of four
 * views: bad URL, failed load, loading or the prices. Its children get the loaded print and fetch
 * no part of it themselves here.
 */
import { useQuery } from '@tanstack/react-query'
import { getRouteApi, Link } from '@tanstack/react-router'
import type { ReactNode } from 'react'
import { BackRow, BackToList } from '@/components/catalogue/card-database/BackRow'
import { CardDetailSkeleton, CardFrame } from '@/components/catalogue/card-database/CardFrame'
import { CardHubActions, PortfolioAction } from '@/components/catalogue/card-database/CardHubActions'
import { FactBadges } from '@/components/catalogue/card-database/facts'
import { WatchButton } from '@/components/discovery/watches/WatchButton'
import { Button } from '@/components/ui/button'
import { EmptyState } from '@/components/ui/empty-state'
import { Panel } from '@/components/ui/panel'
import { plainMessage } from '@/lib/base/plain-message'
import { formatJpy } from '@/lib/catalogue/cards/external-price'
import type { PriceIntelligence } from '@/lib/catalogue/price-pages/price-intelligence.server'
import { backLink, identifyPrint, readPriceVariant } from '@/lib/catalogue/price-pages/price-page'
import { priceIntelligenceQuery } from '@/lib/catalogue/price-pages/price-queries'
import { CardHubLink } from './CardHubLink'
import { MarketFigures } from './MarketFigures'
import { PriceTrend } from './PriceTrend'
import { describeYenRate, PesoEquivalent, SellingGuide } from './SellingGuide'
import { ShopLink } from './ShopLink'

const route = getRouteApi('/price/$cardCode/$raritySection/$variantIndex')

export function PriceIntelligencePage() {
  // Falsy when the URL doesn't name a print. The query hook below still has to run then, because
  // React needs the same hooks on every render, so priceIntelligenceQuery must accept that value.
  // The check comes after the hooks for this reason.
  const variant = readPriceVariant(route.useParams())
  // The label is the text of the link back, and the rest are the props that say where it leads.
  const { label, ...way } = backLink(route.useSearch())
  const { data: print, error, refetch } = useQuery(priceIntelligenceQuery(variant))

  if (!variant) return <NoPrice title="Invalid price intelligence URL." />
  // The error takes over the page when there is nothing to show. If a refetch fails later, the
  // print already loaded stays visible.
  if (error && !print) {
    return (
      <NoPrice
        title={`Could not load price intelligence${error.message ? `: ${plainMessage(error.message)}` : '.'}`}
      >
        <Button variant="main" onClick={() => refetch()}>
          Try again
        </Button>
      </NoPrice>
    )
  }
  // The variant is known to be valid from here on, so the links at the top can work while the
  // print is still loading. The skeleton stands in for the lower part alone.
  return (
    <>
      <BackRow>
        <BackToList {...way}>{label}</BackToList>
        <CardHubLink cardCode={variant.cardCode} />
      </BackRow>
      {print ? <PrintPrices print={print} /> : <CardDetailSkeleton />}
    </>
  )
}

/**
 * The way back to the price check is part of both failures. A retry button comes in as children
 * where trying again can help, which it can't for a bad URL.
 */
function NoPrice({ title, children }: { title: string; children?: ReactNode }) {
  const actions = (
    <div className="flex flex-wrap justify-center gap-3">
      {children}
      <Button asChild>
        <Link to="/price-check">Back to Price Check</Link>
      </Button>
    </div>
  )
  return (
    <div role="alert">
      <EmptyState title={title} action={actions} className="[&_h2]:wrap-anywhere" />
    </div>
  )
}

function PrintPrices({ print }: { print: PriceIntelligence }) {
  // The rate comes with the print, so the rate line and the peso amount are based on the same
  // number. The tile may be missing: the price panel then still shows, but without the portfolio,
  // watch and shop controls.
  const { card, tile, currentJpy: yen, jpyToPhp } = print
  const identity = identifyPrint(print)
  // The variant number is shown here even for the first variant, unlike in the price check list.
  // Without a tile, the sold-out entry is false and adds no text.
  const badges = [
    print.raritySection,
    `#${print.variantIndex}`,
    card.set_code,
    tile?.stock_text === 'sold_out' && 'Sold out',
  ]
  return (
    <>
      <CardFrame
        image={identity.imageUrl ?? null}
        imageAlt={card.name}
        name={card.name}
        lines={[card.code]}
        badges={
          <>
            <FactBadges facts={badges} />
            <p className="text-ink-faint text-xs">Price Intelligence</p>
          </>
        }
      >
        <Panel className="grid gap-2.5">
          <div className="flex items-baseline justify-between gap-3">
            <h2 className="text-md">Yuyutei Price</h2>
            <p className="price text-xl">{formatJpy(yen) ?? '—'}</p>
          </div>
          {yen !== null && (
            <>
              <PesoEquivalent
                title="PHP Equivalent"
                rateLine={describeYenRate(jpyToPhp)}
                pesos={yen * jpyToPhp}
              />
              <SellingGuide yen={yen} />
            </>
          )}
          {tile && (
            <div className="flex flex-wrap items-center gap-2.5">
              <PortfolioAction identity={identity} />
              <WatchButton
                cardCode={card.code}
                raritySection={print.raritySection}
                variantIndex={print.variantIndex}
                cardName={card.name}
              />
              <ShopLink href={tile.product_url || tile.source_url}>View on Yuyutei</ShopLink>
            </div>
          )}
        </Panel>
        <CardHubActions identity={identity} />
      </CardFrame>
      <PriceTrend print={print} />
      <MarketFigures listings={print.listings} sales={print.sales} />
    </>
  )
}
