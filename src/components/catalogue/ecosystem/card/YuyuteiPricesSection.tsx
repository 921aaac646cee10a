import { useQuery } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import { JapaneseYenIcon } from 'lucide-react'
import { CardPicture } from '@/components/catalogue/card-database/Picture'
import { PriceNote } from '@/components/catalogue/card-database/PriceNote'
import { AddToPortfolioButton } from '@/components/collector/portfolio/add/AddToPortfolioButton'
import { WatchButton } from '@/components/discovery/watches/WatchButton'
import { Badge } from '@/components/ui/badge'
import { groupBy } from '@/lib/base/group-by'
import { useOwnUrl } from '@/lib/catalogue/card-database/use-url-search'
import { formatJpy } from '@/lib/catalogue/cards/external-price'
import { cardYenPricesQuery } from '@/lib/catalogue/price-pages/price-queries'
import type { MappedYuyuteiPrice } from '@/lib/catalogue/price-pages/yuyutei-prices.server'
import { tileClass } from '../CardTile'
import { EcoSection } from '../EcoSection'

/**
 * The Japanese shop's prices of the chosen printing or, if staff have mapped none to it, of the card. Hidden
 * while there are none.
 */
export function YuyuteiPricesSection({ cardCode, printing }: { cardCode: string; printing: string }) {
  const ofCard = useQuery(cardYenPricesQuery(cardCode)).data?.prices ?? []
  const ofPrinting = useQuery(cardYenPricesQuery(printing)).data?.prices ?? []
  const prices = ofPrinting.length > 0 ? ofPrinting : ofCard
  if (prices.length === 0) return null
  return (
    <EcoSection
      icon={JapaneseYenIcon}
      title="External Market Reference — Yuyutei"
      subtitle="Prices may be delayed"
    >
      {[...groupBy(prices, (price) => price.rarity_section)].map(([section, group]) => (
        <div key={section} className="mb-4">
          <div className="mb-2 flex items-baseline justify-between gap-3 text-ink-faint text-xs">
            <h3 className="text-ink text-sm">
              {section}
              {group.some((price) => price.is_unmapped) && (
                <span className="font-normal font-sans text-ink-faint"> · Unmapped Yuyutei variants</span>
              )}
            </h3>
            {group.length > 1 && <span className="shrink-0">{group.length} variants</span>}
          </div>
          <ul className="grid grid-cols-1 gap-2 sm:grid-cols-2">
            {group.map((price) => (
              <PriceTile key={price.id} price={price} isOneOfSeveral={group.length > 1} />
            ))}
          </ul>
        </div>
      ))}
      <PriceNote>
        Yuyutei prices are external reference prices and may be delayed. Not a Holvane market price.
      </PriceNote>
    </EcoSection>
  )
}

type PriceTileProps = { price: MappedYuyuteiPrice; isOneOfSeveral: boolean }

function PriceTile({ price, isOneOfSeveral }: PriceTileProps) {
  const { card_id: cardCode, rarity_section: raritySection, yuyutei_variant_index: variantIndex } = price
  const ownUrl = useOwnUrl()
  return (
    <li className="grid grid-cols-1 gap-2">
      <Link
        to={
          price.has_price_page
            ? '/price/$cardCode/$raritySection/$variantIndex'
            : price.yuyutei_product_url || price.source_url
        }
        params={{ cardCode, raritySection, variantIndex: String(variantIndex) }}
        search={{ from: ownUrl }}
        state={{ isOpenedFromList: true }}
        target={price.has_price_page ? undefined : '_blank'}
        className={tileClass}
      >
        <span className="flex flex-wrap items-center gap-3 p-2.5">
          <CardPicture
            src={price.yuyutei_image_url}
            alt=""
            missing=""
            className="w-14 shrink-0 rounded-[5px]"
          />
          <span className="price flex-1 text-lg">{formatJpy(price.price_jpy) ?? '—'}</span>
          {price.is_reprint && <Badge>{price.set_code}</Badge>}
          {isOneOfSeveral && <Badge>#{variantIndex}</Badge>}
          {price.stock_text === 'sold_out' && <Badge tone="warn">Sold out</Badge>}
        </span>
      </Link>
      {price.has_price_page && (
        <>
          <AddToPortfolioButton
            print={{
              cardCode,
              raritySection,
              variantIndex,
              imageUrl: price.yuyutei_image_url,
              currentJpy: price.price_jpy,
            }}
          />
          <WatchButton
            cardCode={cardCode}
            raritySection={raritySection}
            variantIndex={variantIndex}
            fullWidth
          />
        </>
      )}
    </li>
  )
}
