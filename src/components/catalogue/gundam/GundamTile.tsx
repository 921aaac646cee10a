/*
 * Draws one Gundam print as a tile for the set page and the card search. The same row feeds the
 * link, the picture, the portfolio button and the price, so all of them refer to the same print.
 * The caller passes the yen rate in, which spares each tile its own lookup.
 */
import { linkOptions } from '@tanstack/react-router'
import { memo } from 'react'
import { CardTile, TilePrice } from '@/components/catalogue/card-database/CardTile'
import { FactBadges } from '@/components/catalogue/card-database/facts'
import { ON_TILE } from '@/components/collector/portfolio/add/AddButton'
import { AddToPortfolioMultiButton } from '@/components/collector/portfolio/add/AddToPortfolioMultiButton'
import { convertJpyToPhp, formatJpy, formatWholePhp } from '@/lib/catalogue/cards/external-price'
import { gundamRarityLabel } from '@/lib/catalogue/gundam/gundam-rarities'
import { gundamNames, gundamVariantKey, rarityCodeOf } from '@/lib/catalogue/gundam/gundam-tile'
import type { GundamPriceRow } from '@/lib/catalogue/gundam/gundam-tiles.server'

/**
 * The memo compares props shallowly, so a tile skips rendering while its row object and the rate
 * stay the same. Passing a freshly copied row on each render would defeat it.
 */
export const GundamTile = memo(function GundamTile({ tile, rate }: { tile: GundamPriceRow; rate: number }) {
  const { name, japaneseName } = gundamNames(tile)
  const yen = tile.price_jpy
  // The link carries the row's id as priceId, so the detail page opens this print rather than its
  // default one. A null yen price is passed on as null, because multiplying it would give 0 pesos.
  return (
    <CardTile
      link={linkOptions({
        to: '/gundam-db/cards/$cardCode',
        params: { cardCode: tile.card_code },
        search: { priceId: tile.id },
      })}
      image={tile.yuyutei_image_url}
      imageAlt={japaneseName ? name : tile.card_name_jp || name}
      missingImage="Image unavailable"
      name={name}
      subName={japaneseName}
      action={
        <AddToPortfolioMultiButton
          {...ON_TILE}
          card={{
            game: 'gundam',
            cardCode: tile.card_code,
            cardName: name,
            setCode: tile.set_code,
            cardNumber: tile.card_code,
            rarity: rarityCodeOf(tile),
            language: 'japanese',
            imageUrl: tile.yuyutei_image_url,
            variantKey: gundamVariantKey(tile),
            suggestedReferencePhp: convertJpyToPhp(yen, rate),
          }}
        />
      }
      price={
        <TilePrice
          primary={yen === null ? null : formatWholePhp(yen * rate)}
          secondary={`${formatJpy(yen)} ref`}
        />
      }
    >
      <FactBadges facts={['JP', rarityCodeOf(tile), tile.is_parallel && 'Parallel']}>
        {tile.card_code}
      </FactBadges>
      <span className="sr-only">{gundamRarityLabel(tile.rarity_normalized)}</span>
    </CardTile>
  )
})
