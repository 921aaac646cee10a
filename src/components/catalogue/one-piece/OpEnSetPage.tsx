/*
 * Lists the printings of one English set as tiles, each with a market price and its peso estimate.
 * The page loads the set by the expansion id in the path and fetches the dollar rate separately,
 * then passes both down to the tiles, so prices can be redrawn when the rate arrives without
 * loading the cards again. SetCards receives the rows, the error and the retry function, along
 * with a function that draws a row.
 */
import { useQuery } from '@tanstack/react-query'
import { getRouteApi, linkOptions } from '@tanstack/react-router'
import { memo } from 'react'
import { BackRow, BackToParent } from '@/components/catalogue/card-database/BackRow'
import { CardTile, TilePrice } from '@/components/catalogue/card-database/CardTile'
import { FactBadges } from '@/components/catalogue/card-database/facts'
import { CONVERTED_ESTIMATES } from '@/components/catalogue/card-database/PriceNote'
import { SetCards } from '@/components/catalogue/card-database/SetCards'
import { countPrintings, SetHeader } from '@/components/catalogue/card-database/SetHeader'
import { ON_TILE } from '@/components/collector/portfolio/add/AddButton'
import { AddToPortfolioMultiButton } from '@/components/collector/portfolio/add/AddToPortfolioMultiButton'
import { printingCode } from '@/lib/catalogue/card-database/printings'
import { convertUsdToPhp, formatPriceWithPhp } from '@/lib/catalogue/cards/external-price'
import { useDollarRate } from '@/lib/catalogue/exchange-rates/rate-queries'
import { opEnSetCardsQuery } from '@/lib/catalogue/one-piece/one-piece-queries'
import type { OpEnVariantCard } from '@/lib/catalogue/one-piece/op-en-cards.server'
import { OP_EN_SET } from '@/lib/catalogue/one-piece/op-en-set'

const route = getRouteApi('/one-piece-db/en/$expansionId')

export function OpEnSetPage() {
  const { expansionId } = route.useParams()
  const { data, error, refetch } = useQuery(opEnSetCardsQuery(expansionId))
  const rate = useDollarRate()
  // With no data there is nothing to count, so the list stays empty and the header shows only the
  // EN badge. Later the set's own card count and the number of loaded rows both go in, since one
  // card can have several printings and the two may differ.
  const counts = data ? countPrintings(data.expansion?.card_count, data.cards.length) : []

  return (
    <>
      <BackRow>
        <BackToParent to="/one-piece-db?lang=EN&tab=sets">Sets</BackToParent>
      </BackRow>
      <SetHeader
        title={data?.expansion?.name ?? expansionId}
        subtitle={expansionId}
        note={CONVERTED_ESTIMATES}
      >
        <FactBadges facts={[...counts, 'EN']} />
      </SetHeader>
      <SetCards
        setId={expansionId}
        definition={OP_EN_SET}
        rows={data?.cards}
        error={error}
        onRetry={refetch}
        drawTile={(card) => <OpEnTile card={card} rate={rate} />}
      />
    </>
  )
}

/**
 * The page makes a new drawTile function at every render, but memo compares card and rate, so a
 * tile whose two props are unchanged isn't drawn again.
 */
const OpEnTile = memo(function OpEnTile({ card, rate }: { card: OpEnVariantCard; rate: number | null }) {
  const name = card.name ?? card.scrydex_id
  // The rate may be null, and it is passed on as it is, both here and to the suggested price. The
  // result is spread into TilePrice below.
  const price = formatPriceWithPhp(card.market_usd, card.currency, rate, null)
  // A printing is named by card id plus variant. The link leaves variant out when the card has
  // none, by turning null into undefined. For a card called Nami with the label Alt Art, the
  // portfolio name becomes "Nami (Alt Art)", which keeps it apart from the plain printing.
  return (
    <CardTile
      link={linkOptions({
        to: '/one-piece-db/en/card/$scrydexId',
        params: { scrydexId: card.scrydex_id },
        search: { variant: card.variant_name ?? undefined },
      })}
      image={card.image_small ?? card.image_large}
      imageAlt={card.variant_label ? `${name} — ${card.variant_label}` : name}
      missingImage="Image unavailable"
      name={name}
      subName={card.variant_label}
      action={
        <AddToPortfolioMultiButton
          {...ON_TILE}
          card={{
            game: 'one_piece',
            cardCode: printingCode(card.scrydex_id, card.variant_name),
            cardName: card.variant_label ? `${name} (${card.variant_label})` : name,
            setCode: card.expansion_id,
            cardNumber: card.number ?? card.printed_number,
            rarity: card.rarity,
            language: 'EN',
            imageUrl: card.image_small ?? card.image_large,
            variantKey: card.variant_name,
            suggestedReferencePhp: convertUsdToPhp(card.market_usd, rate),
          }}
        />
      }
      price={<TilePrice caption="Est. Market Ref." missing="No market reference" {...price} />}
    >
      <FactBadges facts={['EN', card.rarity]}>{card.scrydex_id}</FactBadges>
    </CardTile>
  )
})
