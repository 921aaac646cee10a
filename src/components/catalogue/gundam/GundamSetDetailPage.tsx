/*
 * Shows the cards of one Gundam set, chosen by the set code in the URL. The query's rows go to
 * SetCards, which works from the Gundam set definition and calls back to draw each tile and the
 * status line above them. The yen rate is read here once and handed to each tile.
 */
import { useQuery } from '@tanstack/react-query'
import { getRouteApi } from '@tanstack/react-router'
import { BackRow, BackToParent } from '@/components/catalogue/card-database/BackRow'
import { FactBadges } from '@/components/catalogue/card-database/facts'
import { FROM_YUYUTEI } from '@/components/catalogue/card-database/PriceNote'
import { SetCards } from '@/components/catalogue/card-database/SetCards'
import { SetHeader } from '@/components/catalogue/card-database/SetHeader'
import { useGundamYenRate } from '@/lib/catalogue/exchange-rates/rate-queries'
import { gundamSetCardsQuery } from '@/lib/catalogue/gundam/gundam-queries'
import { GUNDAM_SET } from '@/lib/catalogue/gundam/gundam-set'
import { GundamTile } from './GundamTile'

const route = getRouteApi('/gundam-db/sets/$setCode')

export function GundamSetDetailPage() {
  const { setCode } = route.useParams()
  const { data, error, isPending, refetch } = useQuery(gundamSetCardsQuery(setCode))
  const rate = useGundamYenRate()

  // The set code stands in for the title until the name loads. The status line compares the rows
  // shown with the full set, for example "12 of 130 cards", and stays empty if the first load
  // fails.
  return (
    <>
      <BackRow>
        <BackToParent to="/gundam-db">Sets</BackToParent>
      </BackRow>
      <SetHeader title={data?.setName || setCode} subtitle={setCode} note={FROM_YUYUTEI}>
        <FactBadges facts={[data && `${data.cards.length} cards`, 'JP']} />
      </SetHeader>
      <SetCards
        setId={setCode}
        definition={GUNDAM_SET}
        rows={data?.cards}
        error={error}
        onRetry={refetch}
        above={({ shown }) => (
          <p role="status" className="text-ink-soft text-sm">
            {isPending ? 'Loading…' : data && `${shown.length} of ${data.cards.length} cards`}
          </p>
        )}
        drawTile={(tile) => <GundamTile tile={tile} rate={rate} />}
      />
    </>
  )
}
