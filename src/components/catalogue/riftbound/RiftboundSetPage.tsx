/*
 * Shows one Riftbound set: a header with its facts, and its cards as tiles with peso prices. Two
 * queries share the set id from the path, one for the header and one for the cards and the dollar
 * rate, so either part can appear before the other. SetCards receives the rows along with the
 * definition of a Riftbound set, and calls back to draw a tile or to retry. Meanwhile useTidyUrl
 * watches the search part of the address and rewrites it when it holds more than it should.
 */
import { useQuery } from '@tanstack/react-query'
import { getRouteApi, Link, linkOptions, useRouter } from '@tanstack/react-router'
import { memo, useEffect } from 'react'
import { BackRow, BackToParent, sideLinkClass } from '@/components/catalogue/card-database/BackRow'
import { CardTile, TilePrice } from '@/components/catalogue/card-database/CardTile'
import { FactBadges, joinFacts } from '@/components/catalogue/card-database/facts'
import { EXTERNAL_REFERENCES } from '@/components/catalogue/card-database/PriceNote'
import { SetCards } from '@/components/catalogue/card-database/SetCards'
import { SetHeader } from '@/components/catalogue/card-database/SetHeader'
import { ON_TILE } from '@/components/collector/portfolio/add/AddButton'
import { AddToPortfolioMultiButton } from '@/components/collector/portfolio/add/AddToPortfolioMultiButton'
import { useUrlSearch } from '@/lib/catalogue/card-database/use-url-search'
import { convertUsdToPhp, formatPriceWithPhp } from '@/lib/catalogue/cards/external-price'
import type { RiftboundSetCard } from '@/lib/catalogue/riftbound/riftbound-cards.server'
import { riftboundSetCardsQuery, riftboundSetQuery } from '@/lib/catalogue/riftbound/riftbound-queries'
import { RIFTBOUND_SET, riftboundPriceOf, tidySetQuery } from '@/lib/catalogue/riftbound/riftbound-set'
import { describeSetSize } from './set-size'

const route = getRouteApi('/riftbound-db/sets/$expansionId')

export function RiftboundSetPage() {
  const { expansionId } = route.useParams()
  // The header doesn't wait for this: until the set arrives, or if it can't be loaded, the title
  // is the id from the path. The error shown with the cards is that of the other query, yet a
  // retry fetches both again.
  const setQuery = useQuery(riftboundSetQuery(expansionId))
  const { data, error, refetch } = useQuery(riftboundSetCardsQuery(expansionId))
  const set = setQuery.data?.set
  useTidyUrl()

  return (
    <>
      <BackRow>
        <BackToParent to="/riftbound-db">Back to Riftbound Sets</BackToParent>
        <Link to="/card-database" className={sideLinkClass}>
          Card Database
        </Link>
      </BackRow>
      <SetHeader
        title={set?.name ?? expansionId}
        facts={joinFacts(set?.code, set?.type, set?.release_date, set?.language)}
        logo={set?.logo_url}
        gameName="Riftbound TCG"
        note={EXTERNAL_REFERENCES}
      >
        <FactBadges facts={[set && describeSetSize(set)]} />
      </SetHeader>
      <SetCards
        setId={expansionId}
        definition={RIFTBOUND_SET}
        rows={data?.cards}
        error={error}
        onRetry={() => Promise.all([refetch(), setQuery.refetch()])}
        drawTile={(card) => <RiftboundTile card={card} rate={data?.fx.rate ?? null} />}
      />
    </>
  )
}

/** Removes obsolete parameters of old links from the URL, so that they aren't copied into new links. */
function useTidyUrl() {
  const router = useRouter()
  const { address } = useUrlSearch()
  // The path this page was matched with, to be compared with the browser's current path in the
  // effect.
  const pathname = route.useMatch({ select: (match) => match.pathname })
  useEffect(() => {
    const tidy = tidySetQuery(address)
    const { location } = router.history
    // The history may already be at another page when the effect runs, and navigating then would
    // pull the visitor back, so the path has to match. Comparing the search text ends the cycle:
    // once the address is tidy, the effect does nothing.
    if (location.pathname === pathname && location.search !== tidy) {
      // Replacing the entry keeps the untidy address out of the history, where the back button
      // would return to it and be sent forward again. The scroll position stays, as the page
      // itself doesn't change.
      router.navigate({ href: pathname + tidy, replace: true, resetScroll: false })
    }
  }, [router, address, pathname])
}

/**
 * Memoized because a set can have many tiles: one is drawn again when its card object or the rate
 * changes, not each time the page renders. This works as long as both props keep their identity,
 * so don't pass objects or functions created during the render.
 */
const RiftboundTile = memo(function RiftboundTile({
  card,
  rate,
}: {
  card: RiftboundSetCard
  /**
   * A plain number instead of the whole rate object, which compares by value. Null means that no
   * rate is known.
   */
  rate: number | null
}) {
  // The tile's price and the amount suggested for the portfolio both start from riftboundPriceOf,
  // so they rest on the same dollar price.
  return (
    <CardTile
      link={linkOptions({ to: '/riftbound-db/card/$cardId', params: { cardId: card.scrydex_id } })}
      image={card.image_large ?? card.image_small}
      name={card.name ?? card.scrydex_id}
      action={
        <AddToPortfolioMultiButton
          {...ON_TILE}
          card={{
            game: 'riftbound',
            cardCode: card.scrydex_id,
            cardName: card.name ?? card.scrydex_id,
            setCode: card.expansion_id,
            cardNumber: card.number ?? card.printed_number,
            rarity: card.rarity,
            language: card.language,
            imageUrl: card.image_large ?? card.image_small,
            suggestedReferencePhp: convertUsdToPhp(riftboundPriceOf(card), rate),
          }}
        />
      }
      price={
        <TilePrice
          caption="External Market Ref"
          {...formatPriceWithPhp(riftboundPriceOf(card), 'USD', rate, null)}
        />
      }
    >
      <p>{joinFacts(card.number, card.rarity, card.type)}</p>
    </CardTile>
  )
})
