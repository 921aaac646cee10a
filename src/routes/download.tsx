/*
 * Renders `DownloadPage` for the Android app. The head text names no version number, so a new
 * release doesn't make the title wrong, and the Open Graph tags carry their own wording for shared
 * links.
 */
import { createFileRoute } from '@tanstack/react-router'
import { DownloadPage } from '@/components/app/download/DownloadPage'

export const Route = createFileRoute('/download')({
  head: () => ({
    meta: [
      { title: 'Download Holvane Android — Holvane' },
      {
        name: 'description',
        content:
          'Download the latest Holvane Android APK. View version, release notes, and install instructions.',
      },
      { property: 'og:title', content: 'Download Holvane Android' },
      {
        property: 'og:description',
        content: 'Latest Holvane Android APK with push notifications, marketplace improvements, and more.',
      },
    ],
  }),
  component: DownloadPage,
})
