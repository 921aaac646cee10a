import { createFileRoute } from '@tanstack/react-router'
import { AboutPage } from '@/components/app/text-pages/AboutPage'

export const Route = createFileRoute('/about')({
  head: () => ({
    meta: [
      { title: 'About Holvane' },
      { name: 'description', content: 'Holvane app version and build information.' },
    ],
  }),
  component: AboutPage,
})
