/*
 * Shows one Riftbound card: its picture, facts, hub actions, prices and rules text. The card id in
 * the path selects the query, and its answer brings the card, its primary price and the dollar
 * rate together. Until a card is there, NoCard stands in for the whole page. The price and the
 * rate feed both the suggested peso amount in CardHubActions and the price box in RiftboundPrice,
 * which turns them into text. The trend section is fixed text and reads no data.
 */
import { useQuery } from '@tanstack/react-query'
import { getRouteApi, Link } from '@tanstack/react-router'
import {
  BackRow,
  BackToList,
  BackToParent,
  sideLinkClass,
} from '@/components/catalogue/card-database/BackRow'
import { CardFrame, NoCard, RulesText } from '@/components/catalogue/card-database/CardFrame'
import { CardHubActions } from '@/components/catalogue/card-database/CardHubActions'
import { FactBadges, joinFacts } from '@/components/catalogue/card-database/facts'
import { describeDollarRate, PriceBox } from '@/components/catalogue/card-database/PriceBox'
import { CONVERTED_FROM_USD, PriceNote } from '@/components/catalogue/card-database/PriceNote'
import { Badge } from '@/components/ui/badge'
import { Section } from '@/components/ui/section'
import {
  convertUsdToPhp,
  formatPhp,
  formatPriceWithPhp,
  formatUsd,
} from '@/lib/catalogue/cards/external-price'
import type { RiftboundCardDetail } from '@/lib/catalogue/riftbound/riftbound-cards.server'
import { riftboundCardQuery } from '@/lib/catalogue/riftbound/riftbound-queries'
import { parseRules } from '@/lib/catalogue/riftbound/riftbound-rules'

const route = getRouteApi('/riftbound-db/card/$cardId')

export function RiftboundCardPage() {
  // The address the visitor came from, taken from the search parameters. It goes to the back link
  // and is also handed on in the link to the set.
  const { from } = route.useSearch()
  const query = useQuery(riftboundCardQuery(route.useParams().cardId))
  // Loading, a failed request and an unknown card all end here, and NoCard gets the whole query to
  // tell them apart. The hooks stand above this return because React needs the same hooks in the
  // same order on every render.
  if (!query.data?.card) {
    const back = <BackToParent to="/riftbound-db">Riftbound database</BackToParent>
    return <NoCard query={query} back={back} missing="Card not found in cached database." />
  }

  // From here on the card is known to exist, while its primary price may still be absent, hence
  // the optional chaining on it further down.
  const { card, primary, fx } = query.data
  // Can be empty. The back link then falls back to the database's front page instead of a set, and
  // the badge that links to the set is left out.
  const { expansion_id: expansionId } = card
  // The card's id takes the place of a null name, so the heading, the image's alternative text and
  // the hub actions share one label.
  const name = card.name ?? card.scrydex_id
  const setName = card.expansion_name ?? expansionId
  const image = card.image_large ?? card.image_small
  return (
    <>
      <BackRow>
        <BackToList
          from={from}
          fallback={expansionId ? `/riftbound-db/sets/${encodeURIComponent(expansionId)}` : '/riftbound-db'}
        >
          Back to {setName ?? 'Set'}
        </BackToList>
        <Link to="/riftbound-db" className={sideLinkClass}>
          Riftbound Database
        </Link>
      </BackRow>
      <CardFrame
        image={image}
        imageAlt={name}
        name={name}
        lines={[joinFacts(setName, card.number && `#${card.number}`, card.printed_number, card.rarity)]}
        badges={
          <>
            <FactBadges facts={[card.type, ...card.domain, card.language?.toUpperCase()]}>
              {card.expansion_name && expansionId && (
                <Link
                  to="/riftbound-db/sets/$expansionId"
                  params={{ expansionId }}
                  search={{ from }}
                  className="touch-target flex"
                >
                  <Badge tone="gold">{card.expansion_name}</Badge>
                </Link>
              )}
            </FactBadges>
            {card.artist && <p>Artist: {card.artist}</p>}
          </>
        }
      >
        <CardHubActions
          identity={{
            game: 'riftbound',
            code: card.scrydex_id,
            name,
            setCode: expansionId,
            setName: card.expansion_name,
            listing: { setName: card.expansion_name, number: card.printed_number },
            cardNumber: card.number ?? card.printed_number,
            rarity: card.rarity,
            imageUrl: image,
            language: card.language,
            suggestedReferencePhp: convertUsdToPhp(primary?.market_usd, fx.rate),
            suggestedReferenceSource: 'external',
          }}
        />
        <RiftboundPrice price={primary} rate={fx.rate} />
        <PriceNote>{CONVERTED_FROM_USD}</PriceNote>
      </CardFrame>
      <Section title="Price Trend">
        <div className="grid gap-1 rounded-lg border border-line border-dashed p-5 text-center text-ink-soft text-sm">
          <h3 className="text-ink">Price trend unavailable</h3>
          <p>
            Not enough Holvane price snapshots yet. Riftbound currently shows the latest synced external
            market reference only.
          </p>
          <p className="text-ink-faint">
            Price history will appear once Holvane has enough synced snapshots.
          </p>
        </div>
      </Section>
      <RulesText lines={parseRules(card.rules)} />
    </>
  )
}

/**
 * Receives the price and the rate separately because either can be missing: a card without a price
 * still gets the box, with the rows built from undefined values.
 */
function RiftboundPrice({ price, rate }: { price: RiftboundCardDetail['primary']; rate: number | null }) {
  // The headline amount prefers the market price and falls back to the low one: a market price of
  // null and a low of 2 give 2. A market price of 0 is kept, since ?? replaces just null and
  // undefined. The peso estimate in the rows is computed from the market price alone. The source
  // line with the dollar amount needs a rate, and is false when that is null.
  const amount = price?.market_usd ?? price?.low_usd
  return (
    <PriceBox
      title="Price Intelligence"
      caption="External Market Reference"
      price={formatPriceWithPhp(amount, 'USD', rate, null).primary}
      source={rate !== null && `Source: ${formatUsd(amount)}`}
      rows={{
        'PHP estimate:': formatPhp(convertUsdToPhp(price?.market_usd, rate)),
        'USD market:': formatUsd(price?.market_usd),
        'USD low:': formatUsd(price?.low_usd),
        'Variant:': price?.variant_name,
        'Condition:': price?.condition,
        'Type:': price?.price_type,
        'FX:': describeDollarRate(rate),
      }}
    />
  )
}
