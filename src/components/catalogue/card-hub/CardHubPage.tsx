/*
 * Builds the market page of one card from four queries: listings, auctions, LF posts and sales.
 * The slug gives the card's name and key, and one row of the query results, the sample, fills in
 * what the slug lacks, such as game, rarity and set. The queries arrive independently, so the
 * sample can be missing at first and can change as they load. Each section receives its query
 * rather than its rows, while the parts that need a game wait for the sample.
 */
import { getRouteApi, Link } from '@tanstack/react-router'
import { ShieldCheckIcon } from 'lucide-react'
import { SourceNote } from '@/components/catalogue/ecosystem/EcoSection'
import { GlobalTrendingByGameStrip } from '@/components/discovery/related/GlobalTrendingByGame'
import { RelatedListingsStrip } from '@/components/discovery/related/RelatedListingsStrip'
import { WatchCardButton } from '@/components/discovery/watches/WatchCardButton'
import { CATEGORIES, GAMES, LANGUAGES } from '@/data/marketplace'
import { hubListingsSearch, useNamedCard } from '@/lib/catalogue/card-hub/card-name'
import { marketHubQueries } from '@/lib/catalogue/card-hub/hub-queries'
import { salesOfOnePrint } from '@/lib/catalogue/card-hub/market-figures'
import { type Market, useMarket } from '@/lib/catalogue/card-hub/use-market'
import { readMarketSlug, watchedSetOf } from '@/lib/catalogue/cards/slug-card'
import { toListingCategory } from '@/lib/community/lf/lf-post'
import { labelOf } from '@/lib/listings/labels'
import { HubHeader } from './HubHeader'
import { CountedSection, HubAuctions, HubLfPosts, HubListings } from './HubSections'
import { MarketSummary } from './MarketSummary'
import { RelatedCards } from './RelatedCards'
import { VerifiedSales } from './SaleLists'
import { PriceMovementBadge } from './TrendBadge'

/**
 * Gives typed access to the route's parameters by its id, without importing the route itself.
 */
const route = getRouteApi('/card/$slug')

export function CardHubPage() {
  const { slug } = route.useParams()
  const market = useMarket(marketHubQueries(slug))
  const { listings, auctions, lfPosts, sales } = market
  // Can change between renders: if the auctions arrive first, the sample is an auction, and it
  // becomes a listing once those have loaded.
  const sample = pickSample(market)
  // The game and the sample are both `undefined` until some query has returned a row, so the name
  // can still change after the first render.
  const card = useNamedCard(readMarketSlug(slug), sample?.game, sample)
  // The number from the named card wins, and the sample's is only a stand-by.
  const cardNumber = card.cardNumber ?? sample?.card_number
  // Holds back the card for the watch button until its details are settled. Listings come first in
  // `pickSample`, so a single listing is enough, even while the sales are still loading. With no
  // listings the sample may come from any other query, so all four must have data: if the listings
  // are empty and the auctions are pending or have failed without data, this stays false. The name
  // must be settled in both cases.
  const isKnown =
    !card.isNaming &&
    (Boolean(listings.data?.length) || [listings, auctions, lfPosts, sales].every(({ data }) => data))
  // Falls back to the sample's own category if it has no matching listing category. Without a
  // sample it stays `undefined`.
  const category = sample && (toListingCategory(sample.category) ?? sample.category)
  return (
    <>
      <HubHeader
        backLabel="Browse"
        name={card.displayName}
        image={pickImage(market)}
        badges={['Market Hub']}
        eyebrow="PH Market Intelligence"
        heading={card.displayName}
        facts={[
          sample && labelOf(GAMES, sample.game),
          sample?.set_name,
          cardNumber && `#${cardNumber}`,
          labelOf(CATEGORIES, category),
          labelOf(LANGUAGES, salesOfOnePrint(sales.data ?? [])[0]?.language ?? sample?.language),
          sample?.rarity,
        ]}
        counts={[
          { label: 'Listings', value: listings.data?.length },
          { label: 'Auctions', value: auctions.data?.length },
          { label: 'LF', value: lfPosts.data?.length },
          { label: 'Verified Sold', value: sales.data?.length },
        ]}
        actions={
          <>
            <WatchCardButton
              size="sm"
              card={
                isKnown && {
                  set_code: card.key?.setName ?? watchedSetOf(card, sample?.set_name) ?? sample?.set_name,
                  set_name: sample?.set_name,
                  card_number: card.key?.cardNumber ?? cardNumber,
                  title: card.displayName,
                  name: card.displayName,
                }
              }
            />
            {sales.data && <PriceMovementBadge sales={sales.data} />}
          </>
        }
      />
      <MarketSummary sales={sales} />
      <HubListings
        query={listings}
        emptyText="No active listings right now."
        action={
          sample && (
            <Link to="/browse" search={hubListingsSearch(sample.game, card, listings.data)}>
              See all
            </Link>
          )
        }
      />
      <HubAuctions query={auctions} hasRibbons />
      <HubLfPosts query={lfPosts} compact />
      <CountedSection
        icon={ShieldCheckIcon}
        title="Verified Sold History"
        query={sales}
        emptyText="No verified sales yet."
      >
        {(rows) => <VerifiedSales sales={rows.slice(0, 20)} />}
      </CountedSection>
      <RelatedCards slug={slug} game={sample?.game} setName={sample?.set_name} />
      {sample && (
        <>
          <RelatedListingsStrip game={sample.game} category={category} setName={sample.set_name} />
          <GlobalTrendingByGameStrip game={sample.game} />
        </>
      )}
      <SourceNote>
        Market data on this page is aggregated from active listings, auctions, LF requests, and verified
        Holvane transactions. It may not represent the entire Philippine market.
      </SourceNote>
    </>
  )
}

/**
 * The fields that the page reads from a row, whichever of the four queries it comes from. The
 * optional ones may be absent from some kinds of row, so each use must cope with `undefined` as
 * well as `null`.
 */
type Sample = {
  title: string
  game: string
  category: string
  language: string | null
  set_name?: string | null
  card_number?: string | null
  card_id?: string | null
  rarity?: string | null
}

/** Returns the row from which the page takes the card's details that aren't in the URL. */
function pickSample({ listings, auctions, sales, lfPosts }: Market): Sample | undefined {
  // Listings of slabs have neither a set nor a number.
  const listing = listings.data?.find(({ category }) => category !== 'slabs') ?? listings.data?.[0]
  // Takes the first kind that has a row, in this fixed order. Among listings, the first that isn't
  // a slab wins: for a slab followed by another category it is the second row, and if all are
  // slabs it is the first. So a slab still comes before an auction.
  return listing ?? auctions.data?.[0] ?? sales.data?.[0] ?? lfPosts.data?.[0]
}

/**
 * Chooses the header's picture separately from the sample, so the two may come from different
 * rows.
 */
function pickImage({ listings, auctions, lfPosts }: Market) {
  // Looks at the first row of each list only, and prefers its thumbnail to the full image. A later
  // listing with a photo isn't considered if the first has none.
  const photos = [listings.data?.[0], auctions.data?.[0]].map((row) => row?.thumbnail_url ?? row?.image_url)
  // A listing's photo comes before an auction's. If the first listing has no picture and the first
  // auction has only an `image_url`, that one is used. The reference image of an LF post is the
  // last choice, and without it the result is empty.
  return photos.find(Boolean) ?? lfPosts.data?.[0]?.reference_image_url
}
