const oneOf = (...paths: string[]) => new RegExp(`/(${paths.join('|')})\\.\\w+$`.replaceAll('/', '[\\\\/]'))

/**
 * Left alone, every icon and helper that two pages share becomes a script file of its own, and a request on a phone.
 * A group takes along all that its modules import, so only what is light and wanted by most pages belongs here.
 */
export const SCRIPT_GROUPS = [
  { name: 'frame', tags: ['$initial' as const] },
  { name: 'icons', test: /lucide-react/, minShareCount: 3 },
  {
    name: 'kit',
    test: oneOf(
      'ui/(avatar|badge|chip-row|definition-list|empty-state|input|panel|query-error|section|select|skeleton)',
      'base/(format-date|format-price|relative-time|images/image-urls)',
      'react-query/build/modern/(queryOptions|useMutation)',
      'backend/literal-search',
      'use-loading-diagnostics',
    ),
  },
  {
    name: 'listing-tiles',
    test: oneOf(
      'Listing(Card|CardSkeleton|Grid)',
      'HRow',
      'StripShell',
      'ui/h-scroll',
      'listing-card-data',
      'listing-columns',
      'recently-viewed',
    ),
  },
  { name: 'app-install', test: oneOf('InstallPrompt', 'ServiceWorkerRegistrar') },
]
