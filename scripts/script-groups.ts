const oneOf = (...paths: string[]) => new RegExp(`/(${paths.join('|')})\\.\\w+$`.replaceAll('/', '[\\\\/]'))

/**
 * Groups of modules that become one script file each. By default, every icon and helper that two pages share
 * would get its own file, and phones would need a request for each.
 *
 * A group also contains everything that its modules import, except what an earlier group has. So add a module
 * only where all its pages need the whole group, and put heavy modules before those that import them.
 */
export const SCRIPT_GROUPS = [
  { name: 'frame', tags: ['$initial' as const] },
  { name: 'icons', test: /lucide-react/, minShareCount: 3 },
  {
    name: 'kit',
    test: oneOf(
      'ui/(avatar|badge|checkbox|chip|chip-row|choice-text|collapsible|definition-list|empty-state|field|figure-tile)',
      'ui/(countdown-timer|input|lazy-dialog|load-more|panel|placeholders|query-error|radio-cards|search-input|section|select)',
      'ui/(skeleton|textarea)',
      'base/(format-date|format-price|is-uuid|log-query-error|own-keys|pluralize|relative-time|truncate-text)',
      'base/images/image-urls',
      'backend/(literal-search|read-all)',
      'card-database/(orders|Picture)',
      'react-query/build/modern/(infiniteQueryOptions|queryOptions|useMutation)',
      'react-router/dist/esm/useRouterState',
      'shell/BackNavigation',
      'share-listing',
      'use-url-text',
      'use-loading-diagnostics',
      'use-page-signal',
      'use-sign-in-gate',
    ),
  },
  {
    name: 'listing-tiles',
    test: oneOf(
      'Listing(Card|CardSkeleton|Grid)',
      'HRow',
      'home-queries',
      'StripShell',
      'ui/h-scroll',
      'listing-card-data',
      'listing-columns',
      'recently-viewed',
    ),
  },
  { name: 'app-install', test: oneOf('InstallPrompt', 'ServiceWorkerRegistrar') },
  { name: 'server-functions', test: oneOf('createServerFn', 'require-admin') },
  // Every page preloads the card databases while it is idle.
  { name: 'card-reads', test: oneOf('warm-up', 'warm-up-reads', 'rate-queries', 'yuyutei.functions') },
  { name: 'tabs', test: oneOf('ui/tabs') },
  { name: 'dialog', test: oneOf('ui/(dialog|sheet)') },
  {
    name: 'card-pages',
    test: oneOf(
      'components/catalogue/card-database/(BackRow|Card\\w+|facts|Hub\\w+|LanguageSelect|PriceNote|SetTile|TileGrid)',
      'components/catalogue/cards/\\w+',
      'lib/catalogue/card-database/(set-definition|use-newest-sets-warm-up)',
      'lib/catalogue/cards/card-search',
    ),
  },
  { name: 'set-pages', test: oneOf('card-database/(SetCards|SetHeader)') },
  {
    name: 'community-tiles',
    test: oneOf(
      'AuctionCard',
      'RelatedAuctionsStrip',
      'LFChips',
      'lf-post',
      'lf-list-queries',
      'auction-state',
    ),
  },
  { name: 'lf-posts', test: oneOf('LFList', 'saved-search-queries') },
  {
    name: 'sales',
    test: oneOf(
      'TrustProfileBlock',
      'trust-texts',
      'SaleFigures',
      'StarRating',
      'SaleAnswerControls',
      'StatusBadge',
      'sale-queries',
      'QuotedNote',
    ),
  },
]
