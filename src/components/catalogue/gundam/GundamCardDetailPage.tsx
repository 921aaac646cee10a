/*
 * Shows one Gundam card with its yen price, a peso conversion and the other prints of the same
 * code. The card code in the URL selects the query, which returns all prints as variants, and one
 * of them is the current tile that the frame, hub actions and price panel draw from. Clicking
 * another print changes local state, not the URL, and needs no new request. The yen rate is read
 * once in GundamCard and passed down, so the figures on the page agree.
 */
import { useQuery } from '@tanstack/react-query'
import { getRouteApi } from '@tanstack/react-router'
import { useState } from 'react'
import { BackRow, BackToList } from '@/components/catalogue/card-database/BackRow'
import { CardFrame, NoCard } from '@/components/catalogue/card-database/CardFrame'
import { CardHubActions } from '@/components/catalogue/card-database/CardHubActions'
import { FactBadges } from '@/components/catalogue/card-database/facts'
import { CardPicture } from '@/components/catalogue/card-database/Picture'
import { PriceNote } from '@/components/catalogue/card-database/PriceNote'
import { PesoEquivalent, SellingGuide } from '@/components/catalogue/price-pages/SellingGuide'
import { Panel } from '@/components/ui/panel'
import { Section } from '@/components/ui/section'
import { convertJpyToPhp, formatJpy, formatWholePhp } from '@/lib/catalogue/cards/external-price'
import { useGundamYenRate } from '@/lib/catalogue/exchange-rates/rate-queries'
import { gundamCardQuery } from '@/lib/catalogue/gundam/gundam-queries'
import { gundamRarityLabel } from '@/lib/catalogue/gundam/gundam-rarities'
import { gundamNames, gundamVariantKey, pickPrimary, rarityCodeOf } from '@/lib/catalogue/gundam/gundam-tile'
import type { GundamPriceRow } from '@/lib/catalogue/gundam/gundam-tiles.server'

const route = getRouteApi('/gundam-db/cards/$cardCode')

export function GundamCardDetailPage() {
  // The price id sits in the search params because the path names just the card code, which
  // several prints can share.
  const { priceId } = route.useSearch()
  // The key resets the page's choices when the URL changes to another print.
  return <GundamCard key={priceId} priceId={priceId} />
}

/**
 * Every hook here runs before the early return for a missing tile. A hook added below that return
 * would break React's rule of a constant hook order once the data loads.
 */
function GundamCard({ priceId }: { priceId: string | undefined }) {
  const { cardCode } = route.useParams()
  const { from } = route.useSearch()
  // The prop is just the starting value. Later clicks change this state while the URL keeps its
  // old price id, so a new id in the URL takes effect through the remount forced by the key in the
  // parent.
  const [selectedId, setSelectedId] = useState(priceId)
  const query = useQuery(gundamCardQuery(cardCode))
  const rate = useGundamYenRate()
  // Falls back to an empty list while the query has no data, so the lookup below needs no loading
  // check of its own.
  const variants = query.data?.variants ?? []
  // An absent id, or one that matches no variant of this card, falls back to the print that
  // pickPrimary chooses. A stale link therefore still opens the card.
  const tile = variants.find(({ id }) => id === selectedId) ?? pickPrimary(variants)

  // Built before the tile check because both outcomes show it. Without a tile, or with a tile that
  // has no set code, the fallback is the database home. The set code is encoded because it is
  // placed by hand into a path string.
  const back = (
    <BackToList
      from={from}
      fallback={tile?.set_code ? `/gundam-db/sets/${encodeURIComponent(tile.set_code)}` : '/gundam-db'}
    >
      Back to {tile?.set_code || 'Gundam Database'}
    </BackToList>
  )
  // Covers loading, failure and an empty result alike. The query is passed along so that NoCard
  // can tell these cases apart.
  if (!tile) {
    return (
      <NoCard
        query={query}
        back={back}
        missing={`No data for ${cardCode}.`}
        missingHint="This card may not be synced yet."
      />
    )
  }

  // The buttons for other prints sit below the card frame, so the page scrolls up to bring the
  // newly chosen print into view. The motion preference is read at each click, so a changed system
  // setting applies without a reload.
  function select(id: string) {
    setSelectedId(id)
    const isCalm = window.matchMedia('(prefers-reduced-motion: reduce)').matches
    window.scrollTo({ top: 0, behavior: isCalm ? 'auto' : 'smooth' })
  }

  const { name, japaneseName } = gundamNames(tile)
  const rarity = `${gundamRarityLabel(tile.rarity_normalized)} (${rarityCodeOf(tile)})`
  // The other prints are found by object identity, which works because the current tile is an
  // element of the same variants array. Copying the tile before this point would make the current
  // print show up in its own list of alternatives.
  return (
    <>
      <BackRow>{back}</BackRow>
      <CardFrame
        image={tile.yuyutei_image_url}
        imageAlt={tile.card_name_jp || cardCode}
        missingImage="Image unavailable"
        name={name}
        lines={[japaneseName]}
        badges={
          <FactBadges facts={[cardCode, tile.set_code, 'JP', rarity, tile.is_parallel && 'Parallel']} />
        }
      >
        <CardHubActions
          identity={{
            game: 'gundam',
            code: cardCode,
            name,
            setCode: tile.set_code,
            cardNumber: cardCode,
            rarity: rarityCodeOf(tile),
            imageUrl: tile.yuyutei_image_url,
            language: 'japanese',
            variantKey: gundamVariantKey(tile),
            suggestedReferencePhp: convertJpyToPhp(tile.price_jpy, rate),
            suggestedReferenceSource: 'external',
          }}
        />
        <ShopPrice tile={tile} rate={rate} />
      </CardFrame>
      <OtherPrints tiles={variants.filter((other) => other !== tile)} rate={rate} onSelect={select} />
      <div className="mt-5">
        <PriceNote>
          Yuyutei prices are external Japanese market references and may differ from actual Philippine market
          prices. Holvane Verified Sales remain the local marketplace reference.
        </PriceNote>
      </div>
    </>
  )
}

function ShopPrice({
  tile: { price_jpy: yen, yuyutei_product_url },
  rate,
}: {
  tile: GundamPriceRow
  rate: number
}) {
  // A null price shows a dash and drops the selling guide, which needs a number. The rate is
  // printed with four decimals because one yen is worth a fraction of a peso: 0.38 appears as
  // ¥1=₱0.3800.
  return (
    <Panel className="grid gap-2.5">
      <h2 className="text-md">External Market Reference</h2>
      <p className="flex items-baseline justify-between gap-3 text-ink-soft text-sm">
        Yuyutei Reference
        <span className="price text-ink text-xl">{formatJpy(yen) ?? '—'}</span>
      </p>
      <PesoEquivalent
        title="PHP Equivalent"
        rateLine={`¥1=₱${rate.toFixed(4)}`}
        pesos={convertJpyToPhp(yen, rate)}
      />
      {yen !== null && (
        <SellingGuide
          yen={yen}
          premiumLabel="Premium / SP / Chase"
          note="Guide derived from yen price, independent of forex."
        />
      )}
      {yuyutei_product_url && (
        <a
          href={yuyutei_product_url}
          target="_blank"
          rel="noopener noreferrer nofollow"
          className="link w-fit text-sm"
        >
          View Yuyutei listing ↗
        </a>
      )}
    </Panel>
  )
}

type OtherPrintsProps = { tiles: GundamPriceRow[]; rate: number; onSelect: (id: string) => void }

function OtherPrints({ tiles, rate, onSelect }: OtherPrintsProps) {
  if (tiles.length === 0) return null
  // The null check must come before the multiplication, since null times a number is 0 in
  // JavaScript and an unpriced print would look free. With a price of 500 and a rate of 0.4, the
  // button shows 200 pesos under the yen amount. The picture has an empty alt text because it is
  // decorative inside the button.
  return (
    <Section title="Other Market References">
      <div className="grid gap-2 sm:grid-cols-2">
        {tiles.map((tile) => (
          <Panel key={tile.id} asChild className="flex items-center gap-3 p-2.5 hover:bg-raised">
            <button type="button" onClick={() => onSelect(tile.id)}>
              <CardPicture
                src={tile.yuyutei_image_url}
                alt=""
                missing=""
                className="w-11 shrink-0 rounded-[4px]"
              />
              <FactBadges facts={[rarityCodeOf(tile), tile.is_parallel && 'Parallel']} />
              <span className="ml-auto grid text-end">
                <span className="text-ink-faint text-xs">{formatJpy(tile.price_jpy) ?? '—'}</span>
                <span className="price">
                  {tile.price_jpy === null ? '—' : formatWholePhp(tile.price_jpy * rate)}
                </span>
              </span>
            </button>
          </Panel>
        ))}
      </div>
    </Section>
  )
}
