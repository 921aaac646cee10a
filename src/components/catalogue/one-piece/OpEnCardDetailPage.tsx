/*
 * Shows one printing of an English card: picture, facts, printing chooser, hub actions, price and
 * rules text. The card id from the path and the variant from the search parameters select the
 * printing to load, and the response brings the card, its primary price and the exchange rate
 * together. Until there is a card, a placeholder stands in for the whole page.
 */
import { useQuery } from '@tanstack/react-query'
import { getRouteApi, Link } from '@tanstack/react-router'
import {
  BackRow,
  BackToList,
  BackToParent,
  sideLinkClass,
} from '@/components/catalogue/card-database/BackRow'
import { CardFrame, NoCard, RulesText } from '@/components/catalogue/card-database/CardFrame'
import { CardHubActions } from '@/components/catalogue/card-database/CardHubActions'
import { FactBadges, joinFacts } from '@/components/catalogue/card-database/facts'
import { BASED_ON_MARKET_DATA, PrintingPriceBox } from '@/components/catalogue/card-database/PriceBox'
import { ESTIMATED_PESOS, PriceNote } from '@/components/catalogue/card-database/PriceNote'
import { PrintingChooser } from '@/components/catalogue/card-database/PrintingChooser'
import { printingCode } from '@/lib/catalogue/card-database/printings'
import { convertUsdToPhp } from '@/lib/catalogue/cards/external-price'
import { opEnCardQuery } from '@/lib/catalogue/one-piece/one-piece-queries'

const route = getRouteApi('/one-piece-db/en/card/$scrydexId')

export function OpEnCardDetailPage() {
  // The variant takes part in the query, so another printing means another query result. The from
  // value matters only for the back link.
  const { variant, from } = route.useSearch()
  const query = useQuery(opEnCardQuery(route.useParams().scrydexId, variant))
  // This covers loading, failure and an unknown card alike. NoCard gets the query itself as well
  // as the message, and the code below can rely on a card being there.
  if (!query.data?.card) {
    const back = <BackToParent to="/one-piece-db?lang=EN">One Piece Database</BackToParent>
    return <NoCard query={query} back={back} missing="English One Piece card not found." />
  }

  const { card, primary, fx } = query.data
  const { variant_label: label, expansion_id: expansionId } = card
  // Name and set name fall back to their ids, so the heading is filled even for a card whose names
  // are missing.
  const name = card.name ?? card.scrydex_id
  const setName = card.expansion_name ?? expansionId
  // The large picture comes first here, the reverse of the tiles on the set page, which prefer the
  // small one.
  const image = card.image_large ?? card.image_small
  // The fallback for the back link is a ready-made path, so the expansion id has to be encoded by
  // hand. The code for the hub actions is built from card id and variant name by printingCode,
  // just as on the set page's tiles, and both places must go on building it alike so that one
  // printing keeps one code. The suggested price is the primary price's dollar value converted at
  // the rate that the price box also uses.
  return (
    <>
      <BackRow>
        <BackToList
          from={from}
          fallback={
            expansionId
              ? `/one-piece-db/en/${encodeURIComponent(expansionId)}`
              : '/one-piece-db?lang=EN&tab=sets'
          }
        >
          Back to {setName ?? 'Set'}
        </BackToList>
        <Link to="/one-piece-db" search={{ lang: 'EN' }} className={sideLinkClass}>
          One Piece Database
        </Link>
      </BackRow>
      <CardFrame
        image={image}
        imageAlt={label ? `${name} — ${label}` : name}
        name={name}
        lines={[label, joinFacts(setName, card.number && `#${card.number}`, card.rarity)]}
        badges={
          <FactBadges
            facts={['EN', 'External reference', label, card.type, ...(card.colors ?? []), card.attribute]}
          />
        }
      >
        <PrintingChooser card={card} />
        <CardHubActions
          identity={{
            game: 'one_piece',
            code: printingCode(card.scrydex_id, card.variant_name),
            name: label ? `${name} (${label})` : name,
            setCode: expansionId,
            setName: card.expansion_name,
            cardNumber: card.number ?? card.printed_number,
            rarity: card.rarity,
            imageUrl: image,
            language: 'EN',
            suggestedReferencePhp: convertUsdToPhp(primary?.market_usd, fx.rate),
            suggestedReferenceSource: 'external',
          }}
        />
        <PrintingPriceBox price={primary} rate={fx.rate} note={BASED_ON_MARKET_DATA} />
        <PriceNote>
          {ESTIMATED_PESOS} Holvane Verified Sales remain the local marketplace reference.
        </PriceNote>
      </CardFrame>
      <RulesText lines={card.rules} />
    </>
  )
}
