import { CANONICAL_SITE_URL } from '@/lib/app/site'

type CataloguePage = {
  title: string
  description: string
  /** Open Graph title and description, for link previews. By default, the title is the page's. */
  share?: { title?: string; description: string }
  /** Path of the canonical URL. */
  canonical?: string
}

/** Returns the head of a page that search engines may index. */
export function catalogueHead({ title, description, share, canonical }: CataloguePage) {
  const shareTags = share && [
    { property: 'og:title', content: share.title ?? title },
    { property: 'og:description', content: share.description },
  ]
  return {
    meta: [
      { title },
      { name: 'description', content: description },
      ...(shareTags ?? []),
      { name: 'robots', content: 'index,follow' },
    ],
    links: canonical ? [{ rel: 'canonical', href: CANONICAL_SITE_URL + canonical }] : [],
  }
}
