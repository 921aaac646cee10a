/*
 * Shows a shared portfolio, found by the token in its path, as a child of `/portfolio`.
 */
import { createFileRoute } from '@tanstack/react-router'
import { PublicSharePage } from '@/components/collector/portfolio/share/PublicSharePage'
import { ShareUnavailableState } from '@/components/collector/portfolio/share/ShareUnavailableState'

export const Route = createFileRoute('/portfolio/share/$shareToken')({
  head: () => ({
    meta: [
      { title: 'Shared Holvane Portfolio' },
      { name: 'description', content: 'A shared TCG portfolio on Holvane.' },
      { name: 'robots', content: 'noindex,nofollow' },
    ],
  }),
  // The error itself is not passed on, so the screen is the same for each failure.
  errorComponent: () => <ShareUnavailableState />,
  component: PublicSharePage,
})
