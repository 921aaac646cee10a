// The reads that the bench of the card hubs measures. The bench loads this file through Vite, which resolves
// the app's imports.
import {
  type CardMatch,
  matchGameSlug,
  matchMarketSlug,
  matchPokemonCard,
} from '@/lib/catalogue/card-hub/card-match'
import {
  fetchAuctions,
  fetchLfPosts,
  fetchListings,
  fetchRelatedCards,
  fetchSales,
} from '@/lib/catalogue/card-hub/hub-reads'
import { readGameSlug, readMarketSlug } from '@/lib/catalogue/cards/slug-card'
import { buildListingIntelligence } from '@/lib/catalogue/ecosystem/card-play'
import { loadCardsByCodes, loadPublicDecks } from '@/lib/catalogue/ecosystem/ecosystem.server'
import { buildMetaSnapshot } from '@/lib/catalogue/ecosystem/meta-snapshot'

export const DECK_READS = {
  'the snapshot': async () => buildMetaSnapshot(await loadPublicDecks(), loadCardsByCodes),
  'the listing intelligence': async () =>
    buildListingIntelligence(await loadPublicDecks(), 'OP01-025', loadCardsByCodes),
}

/** Each read first finds the card, as the first list of a page does. */
const readHub = (findMatch: () => CardMatch | Promise<CardMatch>) => ({
  listings: async () => fetchListings(await findMatch(), { limit: 48, first: 'newest' }),
  cheapest: async () => fetchListings(await findMatch(), { limit: 12, first: 'cheapest' }),
  auctions: async () => fetchAuctions(await findMatch()),
  LF: async () => fetchLfPosts(await findMatch()),
  sales: async () => fetchSales(await findMatch(), 120),
  related: async () => fetchRelatedCards('pokemon', 'Base', await findMatch()),
})

const bySlug = (slug: string) => readHub(() => matchMarketSlug(readMarketSlug(slug)))
const byPokemon = (cardId: string, name: string) => readHub(() => matchPokemonCard(cardId, [name]))

function byListing(slug: string) {
  const { listings, cheapest, sales } = readHub(() => matchGameSlug('pokemon', readGameSlug('pokemon', slug)))
  return { listings, cheapest, sales }
}

export const HUB_READS = {
  'a One Piece card': bySlug('op01-025-roronoa-zoro'),
  'one that nobody offers': bySlug('op02-160-kuzan'),
  'a Pokémon card': byPokemon('base1-4', 'charizard'),
  'a Pokémon that nobody offers': byPokemon('xy1-4', 'zygarde'),
  'a typed card': byListing('set04-7-some-card'),
  'a name that nobody offers': bySlug('gecko-moria'),
}
