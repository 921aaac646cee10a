/*
 * Searches One Piece cards as the user types and lists the shop's prices for each match. The page
 * owns the typed text and the yen rate. A trimmed and delayed copy of the text decides between the
 * hint and the results, and drives the query. The rate is passed down through the results to the
 * single price blocks, where yen amounts become pesos in two ways: by the exchange rate and by the
 * fixed factors of the selling guide.
 */
import { useQuery } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import { CalculatorIcon } from 'lucide-react'
import { useState } from 'react'
import { sideLinkClass } from '@/components/catalogue/card-database/BackRow'
import { FactBadges } from '@/components/catalogue/card-database/facts'
import { HubFrame } from '@/components/catalogue/card-database/HubFrame'
import { HubHint, HubList } from '@/components/catalogue/card-database/HubList'
import { CardPicture } from '@/components/catalogue/card-database/Picture'
import { PriceNote } from '@/components/catalogue/card-database/PriceNote'
import { AddToPortfolioButton } from '@/components/collector/portfolio/add/AddToPortfolioButton'
import { WatchButton } from '@/components/discovery/watches/WatchButton'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { Panel } from '@/components/ui/panel'
import { SearchInput } from '@/components/ui/search-input'
import { Skeleton } from '@/components/ui/skeleton'
import { useDebouncedValue } from '@/lib/base/use-debounced-value'
import { formatJpy } from '@/lib/catalogue/cards/external-price'
import { useYenRate } from '@/lib/catalogue/exchange-rates/rate-queries'
import { priceCheckQuery } from '@/lib/catalogue/price-pages/price-queries'
import type { PriceCheckCard } from '@/lib/catalogue/price-pages/yuyutei-prices.server'
import { CardHubLink } from './CardHubLink'
import { describeYenRate, PesoEquivalent, SellingGuide } from './SellingGuide'
import { ShopLink } from './ShopLink'

export function PriceCheckPage() {
  const [typed, setTyped] = useState('')
  // Trimming comes before the delay, so "Luffy" and "Luffy " are the same search, and a box with
  // spaces alone shows the hint. The input keeps the untrimmed text, as otherwise a space could
  // not be typed between two words. The delay spares a query per keystroke. It also applies to
  // clearing the box, so the old results stay for a moment.
  const text = useDebouncedValue(typed.trim(), 250)
  // Read once for the whole page, so that the badge at the top and the blocks below state the same
  // rate.
  const rate = useYenRate()
  return (
    <HubFrame
      title="One Piece Price Check"
      icon={CalculatorIcon}
      badges={['ONE PIECE', 'YUYUTEI REFERENCE', describeYenRate(rate)]}
      intro="Search One Piece cards and compare Yuyutei reference pricing with common Philippine market estimates."
      link={
        <Link to="/one-piece-db" className={sideLinkClass}>
          One Piece Card DB →
        </Link>
      }
    >
      <search className="mb-4">
        <SearchInput
          autoFocus
          value={typed}
          onValueChange={setTyped}
          maxLength={80}
          aria-label="Search cards"
          placeholder="Search card name or code (OP16-118, Luffy, Boa Hancock)..."
        />
      </search>
      {text ? <Results text={text} rate={rate} /> : <EmptyHint />}
    </HubFrame>
  )
}

function EmptyHint() {
  return (
    <HubHint title="Try a quick search">
      <div className="my-3 *:justify-center">
        <FactBadges facts={['OP13-118', 'OP16-118', 'Luffy', 'Boa Hancock', 'Zoro', 'Yamato']} />
      </div>
      <p className="text-ink-faint text-xs">
        Yuyutei prices are external Japanese market references and may be delayed. These are not Holvane
        verified sales.
      </p>
    </HubHint>
  )
}

/**
 * The page mounts this for a non-empty text alone, so the query is not asked to search for
 * nothing.
 */
function Results({ text, rate }: { text: string; rate: number }) {
  const query = useQuery(priceCheckQuery(text))
  // The list is empty while the data is on its way as well as when nothing matches. HubList is
  // therefore given the query along with the count, since a count of 0 does not tell these cases
  // apart.
  const cards = query.data?.results ?? []
  // The status role and the label tell screen readers that a search is running, which the grey
  // blocks alone would not.
  const skeleton = (
    <div role="status" aria-label="Searching cards…" className="grid gap-4">
      <Skeleton className="h-44" />
      <Skeleton className="h-44" />
      <Skeleton className="h-44" />
    </div>
  )
  return (
    <HubList
      name="PriceCheck"
      routeName="/price-check"
      query={query}
      count={cards.length}
      skeleton={skeleton}
      empty={`No cards match "${text}".`}
    >
      <div className="grid grid-cols-1 gap-7">
        {cards.map((card) => (
          <ResultCard key={card.code} card={card} rate={rate} />
        ))}
      </div>
    </HubList>
  )
}

/**
 * The header describes the card itself, with its own picture, set and rarity. The blocks below can
 * differ from it, because a price entry brings its own rarity section, picture and set code.
 */
function ResultCard({ card, rate }: { card: PriceCheckCard; rate: number }) {
  return (
    <article className="grid grid-cols-1 gap-3">
      <header className="flex items-center gap-3.5">
        <CardPicture src={card.image_url} alt={card.name} className="w-18 shrink-0 rounded-sm" />
        <div className="grid min-w-0 gap-1">
          <h2 className="truncate">{card.name}</h2>
          <p className="text-ink-soft text-sm">{card.code}</p>
          <FactBadges facts={[card.set_code, card.rarity]} />
          <CardHubLink cardCode={card.code} />
        </div>
      </header>
      <h3 className="text-ink-soft text-sm">External Market Reference — Yuyutei</h3>
      <ul className="grid grid-cols-1 gap-3 sm:grid-cols-2">
        {card.prices.map((price) => (
          <RarityBlock key={price.id} card={card} price={price} rate={rate} />
        ))}
      </ul>
      <PriceNote>
        Yuyutei prices are external Japanese market reference prices and may be delayed. These are not Holvane
        verified sales.
      </PriceNote>
    </article>
  )
}

/**
 * The price type is taken from the card's own list, so a change to the server's type reaches this
 * component without a second definition to update.
 */
type RarityBlockProps = { card: PriceCheckCard; price: PriceCheckCard['prices'][number]; rate: number }

/**
 * One price entry of a card. At 1000 yen and a rate of 0.40, the equivalent is 1000 × 0.40 = 400
 * pesos, while the guide suggests 350, 300 and 250 whatever the rate is. The link to the price
 * page, the portfolio button and the watch button depend on has_price_page, but the shop link does
 * not. Empty picture and product addresses count as missing, because `||` falls through to the
 * next candidate.
 */
function RarityBlock({ card, price, rate }: RarityBlockProps) {
  // A null yen price shows a dash and hides both peso panels, since there is nothing to multiply.
  // The variant number becomes a badge from 2 upwards, so a first variant carries no "#1". The set
  // code is shown here for reprints alone.
  const { price_jpy: yen, rarity_section: raritySection, yuyutei_variant_index: index } = price
  // Null becomes undefined so that the link leaves the parameter out of the URL instead of writing
  // the word null into it. The same code also serves as the set's name in that link, as no name is
  // at hand here.
  const setCode = card.set_code ?? undefined
  return (
    <Panel asChild className="grid content-start gap-2.5">
      <li>
        <div className="flex flex-wrap items-center gap-2.5">
          {price.yuyutei_image_url && (
            <CardPicture
              src={price.yuyutei_image_url}
              alt=""
              missing=""
              className="w-9 shrink-0 rounded-[4px]"
            />
          )}
          <FactBadges facts={[raritySection, index > 1 && `#${index}`, price.is_reprint && price.set_code]} />
          {price.stock_text === 'sold_out' && <Badge tone="warn">Sold out</Badge>}
          <p className="price ml-auto text-xl">{formatJpy(yen) ?? '—'}</p>
        </div>
        {yen !== null && (
          <>
            <PesoEquivalent
              title="Forex Equivalent"
              rateLine={describeYenRate(rate)}
              pesos={yen * rate}
              note={`${formatJpy(yen)} × ${rate.toFixed(2)} (informational only)`}
            />
            <SellingGuide yen={yen} note="Yen × multiplier (independent of forex rate)." />
          </>
        )}
        <div className="flex flex-wrap items-center gap-2.5 *:last:ml-auto">
          {price.has_price_page && (
            <>
              <Button variant="ghost" size="sm" asChild>
                <Link
                  to="/price/$cardCode/$raritySection/$variantIndex"
                  params={{ cardCode: card.code, raritySection, variantIndex: String(index) }}
                  search={{ from: '/price-check', setCode, setName: setCode }}
                >
                  View Price Intelligence
                </Link>
              </Button>
              <AddToPortfolioButton
                print={{
                  cardCode: card.code.toUpperCase(),
                  raritySection,
                  variantIndex: index,
                  cardName: card.name,
                  imageUrl: price.yuyutei_image_url || card.image_url,
                  currentJpy: yen,
                }}
              />
              <WatchButton
                cardCode={card.code}
                raritySection={raritySection}
                variantIndex={index}
                cardName={card.name}
              />
            </>
          )}
          <ShopLink href={price.yuyutei_product_url || price.source_url}>Yuyutei</ShopLink>
        </div>
      </li>
    </Panel>
  )
}
