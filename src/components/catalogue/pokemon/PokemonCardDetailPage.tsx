/*
 * Shows one Pokémon card with its headline price, price chart and tabs for ungraded, graded and
 * past prices. A single query brings the card, the prices, the history and the exchange rates, and
 * the page hands each part to the component that draws it. One primary price is picked from the
 * ungraded prices and then shared, and all peso amounts are worked out from the same rates. The
 * back link works with or without a card, so it can also serve the placeholder shown before the
 * card is there.
 */
import { useQuery } from '@tanstack/react-query'
import { getRouteApi, Link } from '@tanstack/react-router'
import { BackRow, BackToList, sideLinkClass } from '@/components/catalogue/card-database/BackRow'
import { CardFrame, NoCard } from '@/components/catalogue/card-database/CardFrame'
import { CardHubActions } from '@/components/catalogue/card-database/CardHubActions'
import { FactBadges, joinFacts, languageOf } from '@/components/catalogue/card-database/facts'
import {
  BASED_ON_MARKET_DATA,
  describeDollarRate,
  PriceBox,
} from '@/components/catalogue/card-database/PriceBox'
import { CONVERTED_FROM_USD, PriceNote } from '@/components/catalogue/card-database/PriceNote'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { Tab, TabList, TabPanel, Tabs } from '@/components/ui/tabs'
import { formatConditionLabel, formatVariantLabel } from '@/lib/catalogue/cards/price-labels'
import type { PokemonPublicCard, PokemonPublicPrice } from '@/lib/catalogue/pokemon/pokemon-card'
import { formatPrintedNumber } from '@/lib/catalogue/pokemon/pokemon-card-number'
import { pokemonNames } from '@/lib/catalogue/pokemon/pokemon-names'
import {
  displayPrice,
  isDollars,
  isYen,
  type PokemonRates,
  toPesos,
} from '@/lib/catalogue/pokemon/pokemon-prices'
import { pickPrimaryPokemonPrice } from '@/lib/catalogue/pokemon/pokemon-primary-price'
import { pokemonCardQuery } from '@/lib/catalogue/pokemon/pokemon-queries'
import { GradedTab } from './GradedTab'
import { HistoryTab, PriceChart } from './PriceHistory'
import { UngradedTab } from './UngradedTab'

const route = getRouteApi('/pokemon-db/card/$scrydexId')

export function PokemonCardDetailPage() {
  const query = useQuery(pokemonCardQuery(route.useParams().scrydexId))
  // Back is drawn without a card here, so it can't name the set and leads to the database by
  // default.
  if (!query.data?.card)
    return <NoCard query={query} back={<Back />} missing="Card not found in our cache." />

  // The own record is optional and improves the listing's details: its set name wins over the
  // card's, and its printed total, if present and not zero, is used to format the number.
  // Otherwise the card's printed number is taken.
  const { card, own, raw_prices, graded_prices, history, fx } = query.data
  // Picked once and used for the headline, the suggested price and the ungraded tab, so the three
  // can't disagree. With no suitable price it is null, and the suggested price is then null too.
  const primary = pickPrimaryPokemonPrice(raw_prices)
  const { title, original } = pokemonNames(card.name, card.name_en, card.scrydex_id)
  const image = card.image_large ?? card.image_small
  // The key remounts everything below when the card changes. Without it, React could keep the open
  // tab and the chosen grading company of the previous card, although the new card may have no
  // prices from that company.
  return (
    <div key={card.scrydex_id}>
      <BackRow>
        <Back card={card} />
        {card.expansion_id && (
          <Link to="/pokemon-db" className={sideLinkClass}>
            Card Database
          </Link>
        )}
      </BackRow>
      <CardFrame
        image={image}
        imageAlt={card.name ?? card.scrydex_id}
        name={title}
        lines={[
          original,
          joinFacts(
            card.expansion_name_en ?? card.expansion_name ?? '—',
            card.number && `#${card.number}`,
            card.rarity,
          ),
        ]}
        badges={
          <FactBadges facts={[card.language?.toUpperCase()]}>
            {card.expansion_name && card.expansion_id && (
              <Link
                to="/pokemon-db/sets/$expansionId"
                params={{ expansionId: card.expansion_id }}
                className="touch-target flex"
              >
                <Badge tone="gold" lang={languageOf(card.expansion_name)}>
                  {card.expansion_name}
                </Badge>
              </Link>
            )}
          </FactBadges>
        }
      >
        <CardHubActions
          identity={{
            game: 'pokemon',
            code: card.scrydex_id,
            listing: {
              code: card.holvane_card_id,
              setName: own?.set_name ?? card.expansion_name,
              number: own?.printed_total ? formatPrintedNumber(own, own.printed_total) : card.printed_number,
            },
            name: title,
            setCode: card.expansion_id,
            setName: card.expansion_name,
            cardNumber: card.number,
            rarity: card.rarity,
            imageUrl: image,
            language: card.language,
            suggestedReferencePhp: primary && toPesos(primary.market_price, primary.currency, fx),
            suggestedReferenceSource: 'external',
          }}
        />
        <Headline price={primary} rates={fx} />
        <PriceNote>{CONVERTED_FROM_USD}</PriceNote>
        <Button size="sm" disabled>
          Listings coming soon
        </Button>
      </CardFrame>
      <PriceChart history={history} rates={fx} />
      <Tabs defaultValue="ungraded" className="mt-5">
        <TabList aria-label="Prices">
          <Tab value="ungraded">Ungraded</Tab>
          <Tab value="graded">Graded</Tab>
          <Tab value="history">History</Tab>
        </TabList>
        <TabPanel value="ungraded">
          <UngradedTab prices={raw_prices} primary={primary} rates={fx} />
        </TabPanel>
        <TabPanel value="graded">
          <GradedTab prices={graded_prices} rates={fx} />
        </TabPanel>
        <TabPanel value="history">
          <HistoryTab history={history} rates={fx} />
        </TabPanel>
      </Tabs>
    </div>
  )
}

function Back({ card }: { card?: PokemonPublicCard }) {
  // The from parameter holds the path the visitor came from, and it may be missing, for example
  // when the page is opened directly.
  const { from } = route.useSearch()
  // Visitors from the insights pages get a label of their own, since a link named after the set
  // would misstate where it goes.
  if (from?.startsWith('/insights')) {
    return (
      <BackToList from={from} fallback="/insights/grading-upside">
        Back to Insights
      </BackToList>
    )
  }
  // The fallback goes to the card's set if the expansion id is known and otherwise to the
  // database. The id is encoded because it is put into a plain path and not passed as a route
  // parameter.
  return (
    <BackToList
      from={from}
      fallback={
        card?.expansion_id ? `/pokemon-db/sets/${encodeURIComponent(card.expansion_id)}` : '/pokemon-db'
      }
    >
      Back to {card?.expansion_name ?? 'Pokémon Database'}
    </BackToList>
  )
}

/**
 * Draws the price box at the top. It converts the price through displayPrice and then states the
 * rate that applies to the price's own currency, so a yen price never shows the dollar rate.
 */
function Headline({ price, rates }: { price: PokemonPublicPrice | null; rates: PokemonRates }) {
  const title = 'Estimated Market Reference'
  // The early return also lets the code below read currency, variant and condition without further
  // checks.
  if (!price)
    return <PriceBox title={title} price={null} missing="No estimated market reference available yet." />

  // The main amount goes in the box, and the secondary one, if there is any, joins the source line
  // after the words "External reference".
  const { primary, secondary } = displayPrice(price.market_price, price.currency, rates)
  // Four decimals are kept because one yen is worth a fraction of a peso: a rate of 0.38 reads "¥1
  // = ₱0.3800 estimate". A missing or zero rate gives null.
  const yenRate = rates.jpyToPhp ? `¥1 = ₱${rates.jpyToPhp.toFixed(4)} estimate` : null
  // `null` if the rate is missing, `false` if the currency never has one.
  const rateLine = isYen(price.currency)
    ? yenRate
    : isDollars(price.currency) && describeDollarRate(rates.rate)
  // The warning tests for exactly null, which keeps the two empty cases apart: a yen price without
  // a rate gets the warning, while a price in a currency other than yen or dollars gives false and
  // shows no warning.
  return (
    <PriceBox
      title={title}
      price={primary}
      source={joinFacts('External reference', secondary)}
      rows={{
        'Variant:': formatVariantLabel(price.variant),
        'Condition:': formatConditionLabel(price.condition),
        'FX:': rateLine,
      }}
    >
      <p>{BASED_ON_MARKET_DATA}</p>
      {rateLine === null && <p className="text-warn">FX unavailable — showing source price only.</p>}
    </PriceBox>
  )
}
