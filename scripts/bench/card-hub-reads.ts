// What the bench of the card hubs times. Loaded through Vite, which knows the app's paths.
import {
  type CardMatch,
  matchGameSlug,
  matchMarketSlug,
  matchPokemonCard,
} from '@/lib/catalogue/card-hub/card-match'
import { fetchAuctions, fetchLfPosts, fetchListings, fetchSales } from '@/lib/catalogue/card-hub/hub-reads'
import { readGameSlug, readMarketSlug } from '@/lib/catalogue/cards/slug-card'
import { buildListingIntelligence } from '@/lib/catalogue/ecosystem/card-play'
import { loadCardsByCodes, loadPublicDecks } from '@/lib/catalogue/ecosystem/ecosystem.server'
import { buildMetaSnapshot } from '@/lib/catalogue/ecosystem/meta-snapshot'

export const DECK_READS = {
  'the snapshot': async () => buildMetaSnapshot(await loadPublicDecks(), loadCardsByCodes),
  'the listing intelligence': async () =>
    buildListingIntelligence(await loadPublicDecks(), 'OP01-025', loadCardsByCodes),
}

const readHub = (match: CardMatch) => ({
  listings: () => fetchListings(match, { limit: 48, first: 'bumped' }),
  cheapest: () => fetchListings(match, { limit: 12, first: 'cheapest' }),
  auctions: () => fetchAuctions(match),
  LF: () => fetchLfPosts(match),
  sales: () => fetchSales(match.rows, 120),
})

const bySlug = (slug: string) => readHub(matchMarketSlug(readMarketSlug(slug)))
const byPokemon = (name: string) =>
  readHub(matchPokemonCard({ words: [name], number: '4', printedTotal: 102, sets: ['base1', 'Base'] }))

function byListing(slug: string) {
  const { listings, cheapest, sales } = readHub(matchGameSlug(readGameSlug('pokemon', slug)))
  return { listings, cheapest, sales }
}

export const HUB_READS = {
  'a One Piece card': bySlug('op01-025-roronoa-zoro'),
  'one that nobody offers': bySlug('op02-160-kuzan'),
  'a Pokémon card': byPokemon('charizard'),
  'a Pokémon that nobody offers': byPokemon('zygarde'),
  'a typed card': byListing('set04-7-some-card'),
  'a name that nobody offers': bySlug('gecko-moria'),
}
