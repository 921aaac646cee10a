import { CANONICAL_SITE_URL } from '@/lib/app/site'

const home = `${CANONICAL_SITE_URL}/`

const website = {
  '@context': 'https://schema.org',
  '@type': 'WebSite',
  name: 'Holvane',
  url: home,
  potentialAction: {
    '@type': 'SearchAction',
    target: `${CANONICAL_SITE_URL}/browse?q={search_term_string}`,
    'query-input': 'required name=search_term_string',
  },
}

export const homeHead = () => ({
  meta: [
    { title: 'Holvane — Check TCG Prices in PHP. Buy & Sell with Confidence.' },
    {
      name: 'description',
      content:
        'Check trading card prices in Philippine Pesos before you buy or sell. Holvane is the Filipino-first TCG marketplace for Pokémon, One Piece, Gundam, and more — with verified sales, market references, and smart listing tools.',
    },
    {
      name: 'keywords',
      content:
        'TCG price check Philippines, Pokemon card price PHP, One Piece card price, Gundam card price, TCG marketplace Philippines, Holvane',
    },
    { property: 'og:title', content: 'Holvane — Check TCG Prices in PHP' },
    {
      property: 'og:description',
      content:
        'Check trading card prices in Philippine Pesos before you buy or sell. Marketplace, verified sales, and smart listing tools for Filipino collectors.',
    },
    { property: 'og:type', content: 'website' },
    { property: 'og:url', content: home },
    { name: 'robots', content: 'index,follow' },
  ],
  links: [{ rel: 'canonical', href: home }],
  scripts: [{ type: 'application/ld+json', children: JSON.stringify(website) }],
})
