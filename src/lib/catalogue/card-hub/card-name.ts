import { type QueryClient, queryOptions, useQuery } from '@tanstack/react-query'
import { MINUTE } from '@/lib/base/time-units'
import { listingsSearch } from '@/lib/catalogue/card-database/card-identity'
import type { SlugCard } from '@/lib/catalogue/cards/slug-card'
import { cardFamilyQuery } from '@/lib/catalogue/ecosystem/ecosystem-queries'
import { gundamCardQuery } from '@/lib/catalogue/gundam/gundam-queries'
import { gundamHeading, pickPrimary } from '@/lib/catalogue/gundam/gundam-tile'
import { resolveEnglishAlias } from '@/lib/catalogue/pokemon/pokemon-display'
import { findPokemonOfSet, pokemonCardQuery } from './pokemon-hub-queries'

/** A listing, auction, sale or LF post of the card. */
type Sample = { title: string; set_name?: string | null; card_number?: string | null }

/**
 * Replaces the name from the URL, which may be only a code or parts of a title, with the card's name in the
 * catalogue. If the catalogue has none and the URL doesn't name the card either, `sample`'s title is used.
 */
export function useNamedCard(
  card: SlugCard,
  game: string | undefined,
  sample: Sample | undefined,
): SlugCard & { isNaming: boolean } {
  const { data, isPending: isNaming } = useQuery(cardNameQuery(card, game, sample))
  const name = data ?? (data === null && sample && namesNoCard(card, sample) && sample.title)
  return { ...card, ...(name && { displayName: name }), isNaming }
}

/**
 * Whether the slug has no words besides the set's name. A card key, for example, consists of a set and a
 * number.
 */
const namesNoCard = ({ nameTokens }: SlugCard, { set_name }: Sample) =>
  nameTokens.every((word) => set_name?.toLowerCase().includes(word))

function cardNameQuery(card: SlugCard, game: string | undefined, sample: Sample | undefined) {
  const { code, pokemonId, setCode, cardNumber } = card
  // Sellers often write a set's id as its code, such as "SV3", so code and number may form the card's id.
  const id = pokemonId ?? (setCode && cardNumber && `${setCode}-${Number.parseInt(cardNumber, 10)}`)
  const { setName, cardNumber: number } = card.key ?? {
    setName: sample?.set_name,
    cardNumber: sample?.card_number,
  }
  return queryOptions({
    queryKey: ['card-name', game, card.slug, ...((code ?? id) ? [] : [setName, number])],
    queryFn: async ({ client }) => {
      if (code) return findCodedName(client, card, code, game)
      if (game !== 'pokemon') return null
      const pokemon = id
        ? await client.ensureQueryData(pokemonCardQuery(id))
        : setName && number && (await findPokemonOfSet(setName, number))
      return pokemon ? (resolveEnglishAlias(pokemon) ?? pokemon.name) : null
    },
    staleTime: 5 * MINUTE,
  })
}

async function findCodedName(client: QueryClient, card: SlugCard, code: string, game: string | undefined) {
  if (game !== 'gundam' && !code.startsWith('GD')) {
    return (await client.ensureQueryData(cardFamilyQuery(code))).baseName
  }
  const tile = pickPrimary((await client.ensureQueryData(gundamCardQuery(code))).variants)
  return tile && gundamHeading(tile, card.nameTokens)
}

/** Returns the browse page's search for the listings of a card's hub. */
export function hubListingsSearch(
  game: string,
  card: SlugCard,
  listings: { card_id: string | null }[] | undefined,
) {
  // Searches by name if nobody sells the card, to find others with its name, and if the listings are of several
  // cards, as on /card/pokemon/charizard.
  const listedIds = [...new Set(listings?.map((listing) => listing.card_id) ?? [card.code])]
  return listingsSearch(game, listedIds.length === 1 ? listedIds[0] : null, card.displayName)
}
