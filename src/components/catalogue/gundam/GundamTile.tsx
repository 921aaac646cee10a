import { linkOptions } from '@tanstack/react-router'
import { memo } from 'react'
import { CardTile, TilePrice } from '@/components/catalogue/card-database/CardTile'
import { FactBadges } from '@/components/catalogue/card-database/facts'
import { formatJpy, formatWholePhp } from '@/lib/catalogue/cards/outside-price'
import { gundamRarityLabel } from '@/lib/catalogue/gundam/gundam-rarities'
import { gundamNames, rarityCodeOf } from '@/lib/catalogue/gundam/gundam-tile'
import type { GundamPriceRow } from '@/lib/catalogue/gundam/gundam-tiles.server'

export const GundamTile = memo(function GundamTile({ tile, rate }: { tile: GundamPriceRow; rate: number }) {
  const { name, japaneseName } = gundamNames(tile)
  const yen = tile.price_jpy
  return (
    <CardTile
      link={linkOptions({
        to: '/gundam-db/cards/$cardCode',
        params: { cardCode: tile.card_code },
        search: { priceId: tile.id },
      })}
      image={tile.yuyutei_image_url}
      missingImage="Image unavailable"
      name={name}
      subName={japaneseName}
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
