/*
 * Shows the printings of one Lorcana set, chosen by the expansion id in the URL. One query
 * supplies both the set's details for the header and the rows for SetCards, which calls back here
 * to draw tiles and the line naming the current sort. Prices are in dollars, and the rate read on
 * this page is passed to each tile for the peso estimate.
 */
import { useQuery } from '@tanstack/react-query'
import { getRouteApi, linkOptions } from '@tanstack/react-router'
import { memo } from 'react'
import { BackRow, BackToParent } from '@/components/catalogue/card-database/BackRow'
import { CardTile, TilePrice } from '@/components/catalogue/card-database/CardTile'
import { FactBadges, joinFacts } from '@/components/catalogue/card-database/facts'
import { CONVERTED_ESTIMATES } from '@/components/catalogue/card-database/PriceNote'
import { SetCards } from '@/components/catalogue/card-database/SetCards'
import { countPrintings, SetHeader } from '@/components/catalogue/card-database/SetHeader'
import { formatPriceWithPhp } from '@/lib/catalogue/cards/external-price'
import { useDollarRate } from '@/lib/catalogue/exchange-rates/rate-queries'
import type { LorcanaVariantRow } from '@/lib/catalogue/lorcana/lorcana-cards.server'
import { specialLabel } from '@/lib/catalogue/lorcana/lorcana-printings'
import { lorcanaSetCardsQuery } from '@/lib/catalogue/lorcana/lorcana-queries'
import { LORCANA_SET } from '@/lib/catalogue/lorcana/lorcana-set'

const route = getRouteApi('/lorcana-db/sets/$expansionId')

export function LorcanaSetPage() {
  const { expansionId } = route.useParams()
  const { data, error, refetch } = useQuery(lorcanaSetCardsQuery(expansionId))
  const rate = useDollarRate()
  // Undefined until the query has data, so the header reads it with optional access and shows the
  // expansion id as its title meanwhile.
  const set = data?.expansion

  // The badges wait for the data because they compare the set's stated card count with the number
  // of rows. Rows are printings, so a card with two variants adds two.
  return (
    <>
      <BackRow>
        <BackToParent to="/lorcana-db">Lorcana Sets</BackToParent>
      </BackRow>
      <SetHeader
        title={set?.name ?? expansionId}
        facts={joinFacts(expansionId, set?.code, set?.type)}
        logo={set?.logo}
        note={CONVERTED_ESTIMATES}
      >
        {data && <FactBadges facts={countPrintings(set?.card_count, data.cards.length)} />}
      </SetHeader>
      <SetCards
        setId={expansionId}
        definition={LORCANA_SET}
        rows={data?.cards}
        error={error}
        onRetry={refetch}
        above={({ sortChip }) =>
          sortChip && <p className="text-ink-soft text-sm">Sorted by: {sortChip.label}</p>
        }
        drawTile={(card) => <LorcanaTile card={card} rate={rate} />}
      />
    </>
  )
}

/**
 * Memoised so that a re-render of the page skips tiles whose card object and rate are unchanged.
 * The rate may be null, and when it becomes available all tiles render again.
 */
const LorcanaTile = memo(function LorcanaTile({
  card,
  rate,
}: {
  card: LorcanaVariantRow
  rate: number | null
}) {
  // The link names the variant so that the detail page opens this printing. A null variant becomes
  // undefined, which leaves the parameter out of the URL. The small image comes first here, the
  // reverse of the detail page, because a grid loads many pictures at once.
  return (
    <CardTile
      link={linkOptions({
        to: '/lorcana-db/card/$scrydexId',
        params: { scrydexId: card.scrydex_id },
        search: { variant: card.variant_name ?? undefined },
      })}
      image={card.image_small ?? card.image_large}
      name={card.name ?? card.scrydex_id}
      subName={card.version}
      price={
        <TilePrice missing="No reference yet" {...formatPriceWithPhp(card.market_usd, 'USD', rate, null)} />
      }
    >
      <FactBadges facts={[card.rarity]}>{card.number ?? '—'}</FactBadges>
      {card.ink_types && <p>{joinFacts(...card.ink_types)}</p>}
      {specialLabel(card) && <p className="font-semibold text-ink">{card.variant_label}</p>}
    </CardTile>
  )
})
