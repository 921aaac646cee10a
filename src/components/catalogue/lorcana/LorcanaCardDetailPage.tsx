/*
 * Shows one Lorcana printing with its stats, reference price and rules text. The id in the path
 * and the variant in the search params together select the query, whose result holds the card, its
 * primary price and the exchange rate. Since the rate comes with the card, the suggested peso
 * price and the price box use the same one. Until a card is present, a fallback with a plain link
 * to the database replaces the page.
 */
import { useQuery } from '@tanstack/react-query'
import { getRouteApi, Link } from '@tanstack/react-router'
import {
  BackRow,
  BackToList,
  BackToParent,
  sideLinkClass,
} from '@/components/catalogue/card-database/BackRow'
import { CardFrame, NoCard } from '@/components/catalogue/card-database/CardFrame'
import { CardHubActions } from '@/components/catalogue/card-database/CardHubActions'
import { FactBadges, joinFacts } from '@/components/catalogue/card-database/facts'
import { PrintingPriceBox } from '@/components/catalogue/card-database/PriceBox'
import { ESTIMATED_PESOS, PriceNote } from '@/components/catalogue/card-database/PriceNote'
import { PrintingChooser } from '@/components/catalogue/card-database/PrintingChooser'
import { FigureGrid, FigureTile } from '@/components/ui/figure-tile'
import { Section } from '@/components/ui/section'
import { printingCode } from '@/lib/catalogue/card-database/printings'
import { convertUsdToPhp } from '@/lib/catalogue/cards/external-price'
import type { LorcanaCardRecord } from '@/lib/catalogue/lorcana/lorcana-cards.server'
import { lorcanaPrintingName, specialLabel } from '@/lib/catalogue/lorcana/lorcana-printings'
import { lorcanaCardQuery } from '@/lib/catalogue/lorcana/lorcana-queries'

const route = getRouteApi('/lorcana-db/card/$scrydexId')

export function LorcanaCardDetailPage() {
  // The variant is part of the URL, so a link can point to one printing of a card. The from value
  // is used just for the way back to the list the visitor came from.
  const { variant, from } = route.useSearch()
  const query = useQuery(lorcanaCardQuery(route.useParams().scrydexId, variant))
  // Tests the card and not just the data, because a finished query can still hold no card. Below
  // this block the card can be read without further checks.
  if (!query.data?.card) {
    const back = <BackToParent to="/lorcana-db">Lorcana Database</BackToParent>
    return <NoCard query={query} back={back} missing="Lorcana card not found." />
  }

  const { card, primary, fx } = query.data
  // The expansion id stands in for a missing name. Both can be absent, in which case the back link
  // reads "Back to Set".
  const setName = card.expansion_name ?? card.expansion_id
  // Prefers the large image because this page shows the card at full size. The same choice is used
  // for the hub actions, so both show the same picture.
  const image = card.image_large ?? card.image_small
  // The fallback link goes to the card's set, or to the database when the card has no expansion
  // id. The id is encoded because it is put into the path by hand. The hub identity combines the
  // card id with the variant name, so that printings of one card are kept apart. The primary price
  // may be missing, hence the optional access before the conversion.
  return (
    <>
      <BackRow>
        <BackToList
          from={from}
          fallback={
            card.expansion_id ? `/lorcana-db/sets/${encodeURIComponent(card.expansion_id)}` : '/lorcana-db'
          }
        >
          Back to {setName ?? 'Set'}
        </BackToList>
        <Link to="/lorcana-db" className={sideLinkClass}>
          Lorcana Database
        </Link>
      </BackRow>
      <CardFrame
        image={image}
        imageAlt={lorcanaPrintingName(card)}
        name={card.name ?? card.scrydex_id}
        lines={[
          card.version,
          specialLabel(card),
          joinFacts(setName, card.number && `#${card.number}`, card.rarity),
        ]}
        badges={
          <FactBadges
            facts={[
              'External reference',
              card.supertype,
              ...(card.ink_types ?? []),
              ...(card.subtypes ?? []),
            ]}
          />
        }
      >
        <PrintingChooser card={card} />
        <CardHubActions
          identity={{
            game: 'lorcana',
            code: printingCode(card.scrydex_id, card.variant_name),
            name: lorcanaPrintingName(card),
            setCode: card.expansion_code ?? card.expansion_id,
            setName: card.expansion_name,
            listing: { setName: card.expansion_name },
            cardNumber: card.number,
            rarity: card.rarity,
            imageUrl: image,
            language: 'english',
            variantKey: card.variant_name,
            suggestedReferencePhp: convertUsdToPhp(primary?.market_usd, fx.rate),
            suggestedReferenceSource: 'external',
          }}
        />
        <Stats card={card} />
        <PrintingPriceBox price={primary} rate={fx.rate} />
        <PriceNote>{ESTIMATED_PESOS}</PriceNote>
      </CardFrame>
      <CardTexts card={card} />
    </>
  )
}

function Stats({ card }: { card: LorcanaCardRecord }) {
  // The key order here is the display order, since Object.entries keeps the insertion order of
  // such names.
  const all = { Cost: card.cost, Strength: card.strength, Willpower: card.willpower, Lore: card.lore_value }
  // Drops stats that are missing, empty or zero. Number is needed because the text "0" is truthy:
  // cost 3, strength "0", willpower null and lore 1 leave just Cost and Lore. Text that is not a
  // number becomes NaN, which differs from 0, so it is kept.
  const stats = Object.entries(all).filter(([, value]) => value && Number(value) !== 0)
  // Without this, a card with no stats would leave an empty coloured bar.
  if (stats.length === 0) return null
  return (
    <FigureGrid className="flex justify-around rounded-md bg-surface py-2.5 text-center">
      {stats.map(([label, value]) => (
        <FigureTile key={label} bare label={label} value={value} className="flex flex-col-reverse" />
      ))}
    </FigureGrid>
  )
}

function CardTexts({
  card: { abilities, keywords, source, artists, flavor_text },
}: {
  card: LorcanaCardRecord
}) {
  // An ability may lack a name or a text, so each part is checked separately. The key joins both,
  // which keeps two unnamed abilities apart as long as their texts differ. Missing keywords become
  // an empty list because the badges expect an array.
  return (
    <>
      {abilities && abilities.length > 0 && (
        <Section title="Abilities">
          {abilities.map(({ name, text }) => (
            <div key={`${name} ${text}`} className="mt-2">
              {name && <h3 className="text-sm">{name}</h3>}
              {text && <p className="text-ink-soft">{text}</p>}
            </div>
          ))}
        </Section>
      )}
      <div className="mt-4 grid gap-1.5 text-ink-soft text-sm">
        <FactBadges facts={keywords ?? []} />
        {source && <p>Source: {source}</p>}
        {artists && <p>Artist: {artists.join(', ')}</p>}
        {flavor_text && <p className="italic">"{flavor_text}"</p>}
      </div>
    </>
  )
}
