/*
 * Draws one priced card as a catalogue tile, with its yen price converted to pesos at the rate the
 * caller passes in. Whether the card has a price page decides two things together: where the tile
 * links to, and whether it offers the button that adds the print to a portfolio.
 */
import { linkOptions } from '@tanstack/react-router'
import { memo } from 'react'
import { CardTile, TilePrice } from '@/components/catalogue/card-database/CardTile'
import { FactBadges, joinFacts } from '@/components/catalogue/card-database/facts'
import { ON_TILE } from '@/components/collector/portfolio/add/AddButton'
import { AddToPortfolioButton } from '@/components/collector/portfolio/add/AddToPortfolioButton'
import { formatJpy, formatWholePhp } from '@/lib/catalogue/cards/external-price'
import { dozadCardName } from '@/lib/catalogue/one-piece/dozad-set'
import type { DozadPriceCard } from '@/lib/catalogue/one-piece/dozad-sets.server'

/** One Japanese print, as the shop lists it. */
export const DozadTile = memo(function DozadTile({ card, rate }: { card: DozadPriceCard; rate: number }) {
  // Code, rarity section and variant index together identify the print, both in the price page's
  // URL and in the portfolio entry. The index is a number here and becomes text for the URL.
  const { card_id: cardCode, rarity_section: raritySection, variant_index: index, price_jpy: yen } = card
  // At a rate of 0.4, a card of 1000 yen shows 400 pesos first and the yen price second. A null
  // price is tested before the multiplication, because null times a rate is 0 in JavaScript and
  // would show as a real price. Variant 1 gets no number badge; variant 2 shows #2.
  return (
    <CardTile
      link={linkOptions({
        to: card.has_price_page ? '/price/$cardCode/$raritySection/$variantIndex' : (card.product_url ?? ''),
        params: { cardCode, raritySection, variantIndex: String(index) },
        target: card.has_price_page ? undefined : '_blank',
      })}
      image={card.image_url}
      missingImage="Image unavailable"
      name={dozadCardName(card)}
      subName={card.official_name && card.jp_name}
      action={
        card.has_price_page && (
          <AddToPortfolioButton
            {...ON_TILE}
            print={{
              cardCode,
              raritySection,
              variantIndex: index,
              cardName: dozadCardName(card),
              imageUrl: card.image_url,
              currentJpy: yen,
            }}
          />
        )
      }
      price={
        <TilePrice primary={yen === null ? null : formatWholePhp(yen * rate)} secondary={formatJpy(yen)} />
      }
    >
      <FactBadges facts={['JP', raritySection, index > 1 && `#${index}`]}>{cardCode}</FactBadges>
      {(card.color || card.type) && <p className="text-ink-faint">{joinFacts(card.color, card.type)}</p>}
    </CardTile>
  )
})
