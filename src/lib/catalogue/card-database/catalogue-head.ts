import { CANONICAL_SITE_URL } from '@/lib/app/site'

type CataloguePage = {
  title: string
  description: string
  /** For share cards; the title is the page's unless it has its own. */
  share?: { title?: string; description: string }
  /** The path that search engines should know the page by. */
  canonical?: string
}

/** The head of a page that search engines are asked to index. */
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
