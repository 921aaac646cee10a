// The reads that the bench of the card databases measures. The bench loads this file through Vite, which
// resolves the app's imports.
import { fetchPrintedSets } from '@/lib/catalogue/card-database/printings.server'
import { fetchGundamSets } from '@/lib/catalogue/gundam/gundam-tiles.server'
import { fetchDozadSets } from '@/lib/catalogue/one-piece/dozad-sets.server'
import { fetchPokemonCardDetail } from '@/lib/catalogue/pokemon/pokemon-card-detail.server'
import { fetchPokemonSetCards, findPokemonCatalogueCards } from '@/lib/catalogue/pokemon/pokemon-cards.server'
import { fetchPokemonSets } from '@/lib/catalogue/pokemon/pokemon-sets.server'
import { fetchRiftboundSets } from '@/lib/catalogue/riftbound/riftbound-sets.server'

export const POKEMON_READS = {
  'a page of sets': () => fetchPokemonSets({ language: 'en', includeEmpty: false, limit: 24, offset: 0 }),
  'a page of cards': () => fetchPokemonSetCards('set7', { limit: 60 }),
  'a card': () => fetchPokemonCardDetail('card77', 30),
  'a rare name': () => findPokemonCatalogueCards({ query: 'zygarde', limit: 50 }),
}

export const SET_LISTS = {
  'Japanese One Piece': fetchDozadSets,
  'English One Piece': () => fetchPrintedSets('op_en'),
  Gundam: fetchGundamSets,
  Lorcana: () => fetchPrintedSets('lorcana'),
  Riftbound: () => fetchRiftboundSets({ includeEmpty: false }),
}
