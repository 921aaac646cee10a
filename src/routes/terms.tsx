import { createFileRoute } from '@tanstack/react-router'
import { TermsPage } from '@/components/info/TermsPage'

export const Route = createFileRoute('/terms')({
  head: () => ({
    meta: [
      { title: 'Terms of Use · Holvane' },
      {
        name: 'description',
        content: 'Holvane Marketplace Terms of Use for collectors, sellers, and breakers.',
      },
    ],
  }),
  component: TermsPage,
})
