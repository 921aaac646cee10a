import interFont from '@fontsource-variable/inter/files/inter-latin-wght-normal.woff2?url'
import soraFont from '@fontsource-variable/sora/files/sora-latin-wght-normal.woff2?url'
import type { QueryClient } from '@tanstack/react-query'
import { createRootRouteWithContext } from '@tanstack/react-router'
import { ErrorComponent, NotFoundComponent } from '@/components/app/shell/ErrorScreens'
import { RootComponent } from '@/components/app/shell/RootComponent'
import { RootShell } from '@/components/app/shell/RootShell'
import { setPageStatus } from '@/lib/app/router/page-status'
import { SHARE_IMAGE_URL } from '@/lib/app/site'
import appCss from '../styles.css?url'

const title = 'Philippines Trading Card Marketplace'
const description = 'A mobile-first marketplace for trading cards, enabling users to buy, sell, and trade.'
const backendOrigin: string = import.meta.env.VITE_SUPABASE_URL

export const Route = createRootRouteWithContext<{ queryClient: QueryClient }>()({
  beforeLoad: ({ matches }) => {
    // Invalid search parameters are the client's mistake, not the server's.
    if (matches.some((match) => match.searchError)) setPageStatus(400)
  },
  head: () => ({
    meta: [
      { charSet: 'utf-8' },
      { name: 'viewport', content: 'width=device-width, initial-scale=1, viewport-fit=cover' },
      { name: 'theme-color', content: '#16181f' },
      { name: 'mobile-web-app-capable', content: 'yes' },
      { name: 'apple-mobile-web-app-capable', content: 'yes' },
      { name: 'apple-mobile-web-app-status-bar-style', content: 'black-translucent' },
      { name: 'apple-mobile-web-app-title', content: 'Holvane' },
      { name: 'application-name', content: 'Holvane' },
      { name: 'format-detection', content: 'telephone=no' },
      { title },
      { name: 'description', content: description },
      { property: 'og:title', content: title },
      { property: 'og:description', content: description },
      { property: 'og:type', content: 'website' },
      { name: 'twitter:card', content: 'summary_large_image' },
      { name: 'twitter:title', content: title },
      { name: 'twitter:description', content: description },
      { property: 'og:image', content: SHARE_IMAGE_URL },
      { name: 'twitter:image', content: SHARE_IMAGE_URL },
    ],
    links: [
      { rel: 'stylesheet', href: appCss },
      // Every page needs these two fonts: requested with the stylesheet, they arrive before the text is
      // rendered.
      ...[soraFont, interFont].map((href) => ({
        rel: 'preload',
        href,
        as: 'font',
        type: 'font/woff2',
        crossOrigin: 'anonymous' as const,
      })),
      { rel: 'manifest', href: '/manifest.webmanifest' },
      { rel: 'icon', type: 'image/png', sizes: '192x192', href: '/icon-192.png' },
      { rel: 'icon', type: 'image/png', sizes: '512x512', href: '/icon-512.png' },
      { rel: 'apple-touch-icon', sizes: '180x180', href: '/apple-touch-icon.png' },
      { rel: 'preconnect', href: backendOrigin },
      { rel: 'dns-prefetch', href: backendOrigin },
    ],
  }),
  shellComponent: RootShell,
  component: Root,
  notFoundComponent: NotFoundComponent,
  errorComponent: ErrorComponent,
})

function Root() {
  return <RootComponent queryClient={Route.useRouteContext().queryClient} />
}
