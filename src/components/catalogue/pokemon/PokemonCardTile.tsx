import { linkOptions } from '@tanstack/react-router'
import { memo, useState } from 'react'
import { CardTile, TilePrice } from '@/components/catalogue/card-database/CardTile'
import { FactBadges, joinFacts } from '@/components/catalogue/card-database/facts'
import { ON_TILE } from '@/components/collector/portfolio/add/AddButton'
import { AddToPortfolioMultiButton } from '@/components/collector/portfolio/add/AddToPortfolioMultiButton'
import { Select } from '@/components/ui/select'
import { formatConditionLabel, formatVariantLabel } from '@/lib/catalogue/cards/price-labels'
import { rarityLabel } from '@/lib/catalogue/cards/rarity-tiers'
import type { PokemonCardListItem } from '@/lib/catalogue/pokemon/pokemon-card'
import { displayLang } from '@/lib/catalogue/pokemon/pokemon-language'
import { pokemonNames } from '@/lib/catalogue/pokemon/pokemon-names'
import { displayPrice, isYen, type PokemonRates, toPesos } from '@/lib/catalogue/pokemon/pokemon-prices'
import { cardHasMarket } from '@/lib/catalogue/pokemon/pokemon-set'

const NO_RATES: PokemonRates = { rate: null, jpyToPhp: null }

type PokemonCardTileProps = { card: PokemonCardListItem; rates: PokemonRates | undefined }

export const PokemonCardTile = memo(function PokemonCardTile({
  card,
  rates = NO_RATES,
}: PokemonCardTileProps) {
  const [choice, setChoice] = useState(card.primary_market_variant)
  const shown = card.variants.find(({ variant }) => variant === choice) ?? card.variants[0]
  const price = displayPrice(shown?.market_price ?? null, shown?.currency ?? null, rates)
  const lacksYenRate = shown && isYen(shown.currency) && !rates.jpyToPhp
  const hasMarket = cardHasMarket(card)
  const { title, original } = pokemonNames(card.name, card.name_en, card.scrydex_id)

  const priceBadge = (
    <>
      <span className="price text-xs">{price.primary}</span>
      {price.secondary && <span className="text-ink-soft">{price.secondary}</span>}
      {lacksYenRate && <span className="text-warn">FX unavailable</span>}
    </>
  )
  return (
    <CardTile
      link={linkOptions({ to: '/pokemon-db/card/$scrydexId', params: { scrydexId: card.scrydex_id } })}
      image={card.image_small ?? card.image_large}
      imageAlt={card.name ?? card.scrydex_id}
      overlay={shown ? priceBadge : hasMarket && 'Market data'}
      name={title}
      subName={original}
      action={
        <AddToPortfolioMultiButton
          {...ON_TILE}
          card={{
            game: 'pokemon',
            cardCode: card.scrydex_id,
            cardName: title,
            cardNumber: card.number,
            rarity: card.rarity,
            language: card.language,
            imageUrl: card.image_small ?? card.image_large,
            variantKey: shown?.variant,
            variantLabel: shown?.variant && formatVariantLabel(shown.variant),
            suggestedReferencePhp: shown && toPesos(shown.market_price, shown.currency, rates),
          }}
        />
      }
      price={
        <TilePrice
          caption="External Market Reference"
          missing={hasMarket ? 'Market data available' : undefined}
          {...price}
        >
          {lacksYenRate && <p className="text-warn">FX unavailable — showing source price only</p>}
          <p className="text-2xs text-ink-faint">
            {joinFacts(
              shown?.variant && formatVariantLabel(shown.variant),
              shown?.condition && formatConditionLabel(shown.condition),
            )}
          </p>
        </TilePrice>
      }
    >
      <p>
        {joinFacts(
          card.expansion_name_en ?? card.expansion_name,
          `#${card.number ?? '—'}`,
          displayLang(card.language),
        )}
      </p>
      <FactBadges facts={[card.rarity && rarityLabel(card.rarity)]} />
      {card.variants.length > 1 && (
        <Select
          aria-label={`Variant of ${title}`}
          value={shown?.variant}
          onChange={(event) => setChoice(event.target.value)}
          className="[&_select]:h-11 [&_select]:pr-7 [&_select]:pl-2.5 [&_svg]:top-3 [&_svg]:right-1.5"
        >
          {card.variants.map(({ variant }) => (
            <option key={variant} value={variant}>
              {formatVariantLabel(variant)}
            </option>
          ))}
        </Select>
      )}
    </CardTile>
  )
})
