/*
 * Connects `/terms` to the terms of use page and gives it a fixed title and description, with no
 * loader.
 */
import { createFileRoute } from '@tanstack/react-router'
import { TermsPage } from '@/components/app/text-pages/TermsPage'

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
