import { CANONICAL_SITE_URL } from '@/lib/app/site'
import { gameLabel, prettyFromSlug } from './slug'
import { readGameSlug, readMarketSlug } from './slug-card'

// Titles and meta tags of the card and deck pages, built from the URL alone, so that the server needs no data
// from the backend to render them.

/** Head of /card/$slug. */
export function marketHubHead({ params }: { params: { slug: string } }) {
  const name = readMarketSlug(params.slug).displayName
  const title = `${name} — Market Hub | Holvane`
  const description = `Live listings, auctions, LF requests, and verified sold history for ${name} in the PH TCG market.`
  const head = productHead(title, description, 'card', params.slug)
  return {
    ...head,
    meta: [
      ...head.meta,
      { name: 'twitter:card', content: 'summary_large_image' },
      { name: 'twitter:title', content: title },
      { name: 'twitter:description', content: description },
    ],
  }
}

/** Head of /card/$game/$slug. */
export function cardHubHead({ params }: { params: { game: string; slug: string } }) {
  const name = readGameSlug(params.game, params.slug).displayName
  return productHead(
    `${name} — Card Hub | Holvane`,
    `Marketplace, meta relevance, decks, and playability for ${name} in the Holvane ecosystem.`,
    'card',
    params.game,
    params.slug,
  )
}

/** Head of /pokemon/card/$cardId. */
export function pokemonCardHubHead({ params }: { params: { cardId: string } }) {
  return productHead(
    `${params.cardId.toUpperCase()} — Pokémon Card Hub | Holvane`,
    `Card details, listings, LF requests, auctions, and verified sold history for Pokémon card ${params.cardId} in the PH TCG market.`,
    'pokemon',
    'card',
    params.cardId,
  )
}

/** Head of /deck/$game/$slug. */
export function deckHead({ params }: { params: { game: string; slug: string } }) {
  const name = prettyFromSlug(params.slug)
  const game = gameLabel(params.game)
  return {
    meta: [
      { title: `${name} — ${game} Deck — Holvane` },
      {
        name: 'description',
        content: `Decklist, core cards, related public builds, and marketplace availability for ${name} in ${game}.`,
      },
      { property: 'og:title', content: `${name} — ${game} Deck` },
      {
        property: 'og:description',
        content: 'Public Holvane deck: real decklist, related builds, and marketplace availability.',
      },
    ],
  }
}

function productHead(title: string, description: string, ...path: string[]) {
  // The router decodes parameters; the canonical URL needs them encoded.
  const href = [CANONICAL_SITE_URL, ...path.map(encodeURIComponent)].join('/')
  return {
    meta: [
      { title },
      { name: 'description', content: description },
      { property: 'og:title', content: title },
      { property: 'og:description', content: description },
      { property: 'og:type', content: 'product' },
    ],
    links: [{ rel: 'canonical', href }],
  }
}
